#include "engine/file/Settings.h"

#include "engine/file/Files.h"
#include "engine/file/PropertyList.h"

#include <cstdio>

namespace engine {

Settings& Settings::instance()
{
    static auto* settings = new Settings;
    return *settings;
}

Settings::Settings() { reload(); }

std::string Settings::path() { return Files::instance().getWritablePath() + "settings.plist"; }

void Settings::reload()
{
    std::string file = path();
    bool exists = Files::instance().find(file).has_value();
    m_values = exists ? PropertyList::readDictionary(file) : nullptr;
    if (m_values)
        return;
    if (exists)
        std::rename(file.c_str(), (file + ".damaged").c_str()); // someone may still save something from it
    m_values = make<Dictionary>();
}

void Settings::remove(std::string_view key)
{
    if (auto found = m_values->entries.find(key); found != m_values->entries.end())
        m_values->entries.erase(found);
}

bool Settings::flush() { return PropertyList::write(path(), *m_values); }

} // namespace engine
