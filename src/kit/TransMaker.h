#pragma once

#include "engine/base/Geometry.h"

#include <string>

// Fits what was laid out for the 640 x 960 design to the taller 640 x 1136 one, and finds the folders of the
// player's language and of the current design.
class TransMaker {
public:
    // Of the 176 points more, the part that the divisor names lies below: 1 keeps a node's distance from the
    // top, 2 keeps it centred.
    static engine::Point transPoint(float x, float y, float divisor);
    static engine::Point transPoint(engine::Point point, float divisor) { return transPoint(point.x, point.y, divisor); }
    static engine::Size transSize(float width, float height);
    static engine::Size transSize(engine::Size size) { return transSize(size.width, size.height); }

    static engine::Rect transRect(float x, float y, float width, float height)
    {
        return { { x / scaleX, y / scaleY }, { width / scaleX, height / scaleY } };
    }
    static float transNum(float length) { return length / getScale(); }
    static float transFont(float size) { return size / getScale(); }
    static float getScale() { return std::max(scaleX, scaleY); }

    // The setting that holds the folder of the player's language, as "config/en/".
    static constexpr const char* languageKey = "language_setting";
    // The file in that folder. The first call follows the device's language and remembers it.
    static std::string transLanguagePath(const std::string& file);
    static int getDeviceLanguage(); // its place in the list of languages; -1 for any other
    static std::string getResourcePathByDevice();

    static inline float scaleX = 1;
    static inline float scaleY = 1;
};
