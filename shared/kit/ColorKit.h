#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>

struct _Hsv {
    std::uint16_t hue = 0; // in whole degrees, from 0 to 360
    std::uint8_t saturation = 0; // in percent
    std::uint8_t value = 0; // brightness in percent
};

// Converts colours, so that the brightness can be changed without the hue: call rgbToHsv, change the value, and call
// hsvToRgb.
class ColorKit {
public:
    static void rgbToHsv(const engine::Color3& color, _Hsv& hsv);
    static void hsvToRgb(const _Hsv& hsv, engine::Color3& color);
};
