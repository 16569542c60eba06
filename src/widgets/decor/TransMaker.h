#pragma once

#include "engine/base/Geometry.h"

#include <string>

// Layouts are designed for screens of 640 x 960 points. Moves their nodes for the taller design of 640 x 1136, and
// finds the folders of the player's language and of the current design.
class TransMaker {
public:
    // Moves a point up for the taller design. Divisor 1 keeps its distance from the top of the screen, 2 keeps its
    // distance from the centre.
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

    // The setting with the folder of the player's language, such as "config/en/".
    static constexpr const char* languageKey = "language_setting";
    // Returns the path of a file in the language's folder. If no language is set yet, the first call chooses that of
    // the device, and saves it.
    static std::string transLanguagePath(const std::string& file);
    // The path of a data file in the language's folder, or that of the English one where the language has none.
    static std::string languageFile(const std::string& file);
    static int getDeviceLanguage(); // index in the list of languages; -1 if the game isn't translated into the device's language
    static std::string getResourcePathByDevice();

    static inline float scaleX = 1;
    static inline float scaleY = 1;
};
