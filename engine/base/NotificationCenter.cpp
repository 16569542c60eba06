#include "engine/base/NotificationCenter.h"

#include <algorithm>

namespace engine {

NotificationCenter& NotificationCenter::instance()
{
    static auto* center = new NotificationCenter; // never deleted, since objects that end with the process still call stopObserving
    return *center;
}

void NotificationCenter::observe(const std::string& name, const Callback<Object*>& observer)
{
    stopObserving(name, observer.target());
    m_entries.push_back({ name, observer });
}

// Also forgets observers that have been deleted.
void NotificationCenter::stopObserving(const std::string& name, const Object* observer)
{
    std::erase_if(
        m_entries, [&](const Entry& entry) { return !entry.observer || (entry.name == name && entry.observer.target() == observer); });
}

void NotificationCenter::post(std::string_view name, Object* subject)
{
    const std::vector<Entry> entries = m_entries; // a copy, since the called observers may add and remove others
    for (const Entry& entry : entries)
        if (entry.name == name && std::find(m_entries.begin(), m_entries.end(), entry) != m_entries.end())
            entry.observer(subject);
}

} // namespace engine
