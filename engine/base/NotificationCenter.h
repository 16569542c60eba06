#pragma once

#include "engine/base/Callback.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Tells by name that something has happened, where sender and observer don't know each other. Main thread only.
class NotificationCenter {
public:
    static NotificationCenter& instance();

    // The observer isn't owned. One that observes a name twice is called once.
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
