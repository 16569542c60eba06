/*
 * Moves a brightness level from start to end and writes it into the colours of the target's tree.
 * Each node keeps its own hue, because only the value part of its current colour is replaced.
 */
#include "decor/CCActionLight.h"

#include "decor/ColoredTree.h"
#include "kit/ColorKit.h"

#include <algorithm>

using namespace engine;

Ref<CCActionLight> CCActionLight::create(float duration, int startLight, int endLight)
{
    return make<CCActionLight>(duration, std::clamp(startLight, 0, 100), std::clamp(endLight, 0, 100));
}

void CCActionLight::update(float t)
{
    // From 100 to 50, the level at t = 0.5 is 75.
    float light = static_cast<float>(m_start) + static_cast<float>(m_end - m_start) * t;
    updateChildren(static_cast<std::uint8_t>(light), getTarget());
}

void CCActionLight::updateChildren(std::uint8_t light, Node* node)
{
    auto lighten = [light](Node& colored) {
        Color3 color = colored.getColor();
        _Hsv hsv;
        ColorKit::rgbToHsv(color, hsv);
        hsv.value = light;
        ColorKit::hsvToRgb(hsv, color);
        colored.setColor(color);
    };
    forEachColored(node, lighten, SKIP, SKIP_CHILD);
}
