#include "engine/file/Settings.h"

#include "engine/file/Files.h"
#include "engine/file/PropertyList.h"

#include <cstdio>

namespace engine {

namespace {

// Returns null if the file is missing or damaged. A damaged one gets another name, so that the next flush doesn't
// overwrite it.
Ref<Dictionary> readOrSetAside(const std::string& file)
{
    if (!Files::instance().find(file))
        return nullptr;
    Ref<Dictionary> values = PropertyList::readDictionary(file);
    if (!values)
        std::rename(file.c_str(), (file + ".damaged").c_str()); // somebody may still save values from the damaged file
    return values;
}

} // namespace

Settings& Settings::instance()
{
    static auto* settings = new Settings;
    return *settings;
}

Settings::Settings() { reload(); }

std::string Settings::path() { return Files::instance().getWritablePath() + "settings.plist"; }

std::string Settings::formerPath() { return path() + ".former"; }

void Settings::reload()
{
    m_values = readOrSetAside(path());
    if (!m_values)
        m_values = readOrSetAside(formerPath());
    if (!m_values)
        m_values = make<Dictionary>();
}

void Settings::remove(std::string_view key)
{
    if (auto found = m_values->entries.find(key); found != m_values->entries.end())
        m_values->entries.erase(found);
}

bool Settings::flush()
{
    std::rename(path().c_str(), formerPath().c_str());
    return PropertyList::write(path(), *m_values);
}

std::string Settings::getFlushFailure() const { return Files::instance().getWriteFailure(path()); }

} // namespace engine
