#pragma once

#include "engine/base/Callback.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Tells observers, by the name of an event, that something has happened, where sender and observer don't know each
// other. For the main thread only.
class NotificationCenter {
public:
    static NotificationCenter& instance();

    // Doesn't own the observer, and forgets it once it is deleted. A second callback for the same name replaces the observer's first.
    void observe(const std::string& name, const Callback<Object*>& observer);
    void stopObserving(const std::string& name, const Object* observer);
    void post(std::string_view name, Object* subject = nullptr);

private:
    struct Entry {
        std::string name;
        Callback<Object*> observer;
        friend bool operator==(const Entry&, const Entry&) = default;
    };
    std::vector<Entry> m_entries;
};

} // namespace engine
