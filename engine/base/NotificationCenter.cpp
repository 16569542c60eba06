#include "engine/base/NotificationCenter.h"

#include <algorithm>

namespace engine {

NotificationCenter& NotificationCenter::instance()
{
    static auto* center = new NotificationCenter; // observers that end with the process still leave it
    return *center;
}

void NotificationCenter::observe(const std::string& name, const Callback<Object*>& observer)
{
    stopObserving(name, observer.target());
    m_entries.push_back({ name, observer });
}

// Also drops observers that are gone.
void NotificationCenter::stopObserving(const std::string& name, const Object* observer)
{
    std::erase_if(
        m_entries, [&](const Entry& entry) { return !entry.observer || (entry.name == name && entry.observer.target() == observer); });
}

void NotificationCenter::post(std::string_view name, Object* subject)
{
    const std::vector<Entry> entries = m_entries; // observers may come and go meanwhile
    for (const Entry& entry : entries)
        if (entry.name == name && std::find(m_entries.begin(), m_entries.end(), entry) != m_entries.end())
            entry.observer(subject);
}

} // namespace engine
