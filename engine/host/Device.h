#pragma once

#include <string>

namespace engine::host {

class Device {
public:
    // The device's language, such as "en", "de", "zh" or "zh-Hant".
    static std::string getLanguage();
    // The device's country, such as "GB" or "DE"; empty if it isn't known.
    static std::string getCountry();
    // Whether there is a screen on which somebody can see and answer what is shown.
    static bool hasScreen();
    // Whether the program's window is in front. May be called on any thread.
    static bool isInFront();
    // Puts the text on the clipboard.
    static void copy(const std::string& text);
};

} // namespace engine::host
