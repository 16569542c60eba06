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
    // Asks its owner and waits for the answer; yes where there is no screen to ask on.
    static bool confirm(const std::string& question);
};

} // namespace engine::host
