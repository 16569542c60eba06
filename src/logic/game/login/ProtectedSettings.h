#pragma once

#include <string>

// Settings that nobody can read from the settings file: passwords and login ids. Their key lies in the device's
// keychain. Where there is no keychain they are only known until the game ends.
class ProtectedSettings {
public:
    static std::string getText(const std::string& key);
    // The caller flushes the settings.
    static void setText(const std::string& key, const std::string& text);
};
