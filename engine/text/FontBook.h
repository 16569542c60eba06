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
};

} // namespace engine
