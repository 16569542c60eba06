#pragma once

#include <string>

// Settings of one installation: addresses, keys, application ids. They come from config/settings.plist and take
// precedence over config/start.xml. Never log their values, since some are keys.
class BuildSettings {
public:
    // Reads further settings, which replace the packaged ones. Returns false if the file can't be read.
    static bool load(const std::string& file);

    static std::string get(const std::string& key, const std::string& fallback = {});
    static int getNumber(const std::string& key, int fallback);
    static void set(const std::string& key, const std::string& value);
};
