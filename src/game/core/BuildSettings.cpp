/*
 * Holds one dictionary of settings for the whole process. The first access reads the usual file,
 * unless load() has put another in place before. set() changes this dictionary in memory and
 * writes no file.
 */
#include "game/core/BuildSettings.h"

#include "engine/file/PropertyList.h"

using namespace engine;

namespace {

constexpr const char* usualFile = "config/settings.plist";

Ref<Dictionary>& values()
{
    static auto* values = new Ref<Dictionary>;
    return *values;
}

Dictionary& loaded()
{
    // After an unreadable file an empty dictionary stands in, so later calls don't try the disk
    // again.
    if (!values() && !BuildSettings::load(usualFile))
        values() = make<Dictionary>();
    return *values();
}

} // namespace

bool BuildSettings::load(const std::string& file)
{
    Ref<Dictionary> read = PropertyList::readDictionary(file);
    if (!read)
        return false;
    // Replaces the whole dictionary, so earlier set() values are gone; a failed read leaves them
    // untouched.
    values() = read;
    return true;
}

std::string BuildSettings::get(const std::string& key, const std::string& fallback) { return loaded().text(key, fallback); }
int BuildSettings::getNumber(const std::string& key, int fallback) { return static_cast<int>(loaded().number(key, fallback)); }
void BuildSettings::set(const std::string& key, const std::string& value) { loaded().set(key, value); }
