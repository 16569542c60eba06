#pragma once

#include <string>

// What belongs to one installation: addresses, keys, application ids. It stands in config/settings.plist and wins
// over the start-up configuration. No key from here is logged.
class BuildSettings {
public:
    // What this file says wins over the packaged one. False where it can't be read.
    static bool load(const std::string& file);

    static std::string get(const std::string& key, const std::string& fallback = {});
    static int getNumber(const std::string& key, int fallback);
    static void set(const std::string& key, const std::string& value);
};
