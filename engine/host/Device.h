#pragma once

#include <string>

namespace engine::host {

// What the device and its owner say.
class Device {
public:
    // "en", "de", "zh", "zh-Hant" ...
    static std::string getLanguage();
    // "GB", "DE" ...; empty where it isn't known.
    static std::string getCountry();
    // Whether somebody can see and answer what is shown.
    static bool hasScreen();
    // Whether the player has the game in front of him. May be called on any thread.
    static bool isInFront();
    // For the owner to paste elsewhere.
    static void copy(const std::string& text);
};

} // namespace engine::host
