#pragma once

#include <string>

struct _PangoContext;
struct _PangoFontDescription;

namespace engine {

// Finds fonts by the names that texts ask for them.
class FontBook {
public:
    // What Pango needs to lay out text. One a thread.
    static _PangoContext* context();
    // To be freed by the caller.
    static _PangoFontDescription* describe(const std::string& fontName, float fontSize);
    // Whether the device's fonts have all letters of the text.
    static bool canWrite(const std::string& text);
};

} // namespace engine
