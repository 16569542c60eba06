#pragma once

#include <string>

struct _PangoContext;
struct _PangoFontDescription;

namespace engine {

// Finds the fonts for the names that labels use.
class FontBook {
public:
    // The context that the library Pango needs to lay out text; each thread has its own.
    static _PangoContext* context();
    // Describes a font for Pango. The caller has to free the description.
    static _PangoFontDescription* describe(const std::string& fontName, float fontSize);
    // Whether the device's fonts have letters for the whole text.
    static bool canWrite(const std::string& text);
};

} // namespace engine
