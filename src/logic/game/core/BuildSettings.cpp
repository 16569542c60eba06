/*
 * Keeps all settings in one dictionary, filled from the packaged file at first use. load and set
 * overwrite entries of the same key, so the later call wins, and keys that load's file lacks keep
 * their values.
 */
#include "game/core/BuildSettings.h"

#include "engine/file/PropertyList.h"

using namespace engine;

namespace {

constexpr const char* packagedFile = "config/settings.plist";

Dictionary& values()
{
    static auto* values = new Ref<Dictionary>(PropertyList::readDictionary(packagedFile));
    // Without a readable packaged file, get returns its fallbacks until load or set adds
    // something.
    if (!*values)
        *values = make<Dictionary>();
    return **values;
}

} // namespace

bool BuildSettings::load(const std::string& file)
{
    Ref<Dictionary> own = PropertyList::readDictionary(file);
    if (!own)
        return false;
    for (const auto& [key, value] : own->entries)
        values().set(key, value);
    return true;
}

std::string BuildSettings::get(const std::string& key, const std::string& fallback) { return values().text(key, fallback); }
int BuildSettings::getNumber(const std::string& key, int fallback) { return static_cast<int>(values().number(key, fallback)); }
void BuildSettings::set(const std::string& key, const std::string& value) { values().set(key, value); }
