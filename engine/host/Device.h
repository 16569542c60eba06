#pragma once

#include <string>

namespace engine::host {

// What the device says about itself and its owner.
class Device {
public:
    // "en", "de", "zh", "zh-Hant" ...
    static std::string getLanguage();
    // "GB", "DE" ...; empty where it isn't known.
    static std::string getCountry();
};

} // namespace engine::host
