/*
 * Converts colours to whole degrees and percents and back to bytes, rounding both ways, so a
 * colour that makes the whole trip can come back slightly changed.
 */
#include "kit/ColorKit.h"

#include <algorithm>
#include <array>
#include <cmath>

using engine::Color3;

void ColorKit::rgbToHsv(const Color3& color, _Hsv& hsv)
{
    float r = color.red / 255.f;
    float g = color.green / 255.f;
    float b = color.blue / 255.f;
    float max = std::max({ r, g, b });
    float delta = max - std::min({ r, g, b });
    float hue = 0;
    // Greys have a delta of 0: their hue and saturation stay 0, which also avoids dividing by
    // delta, or by a max of 0 for black.
    if (delta > 0) {
        if (r == max)
            hue = (g - b) / delta;
        else if (g == max)
            hue = (b - r) / delta + 2;
        else
            hue = (r - g) / delta + 4;
        hue *= 60;
        // When red is largest and blue exceeds green, the angle is negative: (255, 0, 128) gives
        // about -30, which becomes 330.
        if (hue < 0)
            hue += 360;
    }
    auto whole = [](float number, float limit) { return std::clamp(std::round(number), 0.f, limit); };
    hsv.hue = static_cast<std::uint16_t>(whole(hue, 360));
    hsv.saturation = static_cast<std::uint8_t>(whole(delta > 0 ? delta / max * 100 : 0, 100));
    hsv.value = static_cast<std::uint8_t>(whole(max * 100, 100));
}

void ColorKit::hsvToRgb(const _Hsv& hsv, Color3& color)
{
    float v = hsv.value / 100.f;
    float s = hsv.saturation / 100.f;
    float h = hsv.hue / 60.f;
    auto sixth = static_cast<int>(h);
    float f = h - static_cast<float>(sixth);
    float p = v * (1 - s);
    float q = v * (1 - s * f);
    float t = v * (1 - s * (1 - f));
    const std::array<float, 3> sectors[] = { { v, t, p }, { q, v, p }, { p, v, t }, { p, q, v }, { t, p, v }, { v, p, q } };
    // A hue of 360 gives sector 6, which wraps to 0, so it yields the same colour as hue 0.
    const auto& [red, green, blue] = sectors[sixth % 6];
    auto toByte = [](float part) { return static_cast<std::uint8_t>(std::clamp(std::round(part * 255), 0.f, 255.f)); };
    color = { toByte(red), toByte(green), toByte(blue) };
}
