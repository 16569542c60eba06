#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>

struct _Hsv {
    std::uint16_t hue = 0; // whole degrees, 0 to 360
    std::uint8_t saturation = 0; // percent
    std::uint8_t value = 0; // percent: the brightness
};

// Lets a colour's brightness change while its hue stays: rgbToHsv, set the value, hsvToRgb.
class ColorKit {
public:
    static void rgbToHsv(const engine::Color3& color, _Hsv& hsv);
    static void hsvToRgb(const _Hsv& hsv, engine::Color3& color);
};
