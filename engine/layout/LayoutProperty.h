#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/widget/MenuItem.h"

#include <array>
#include <string>
#include <string_view>

namespace engine {

class SelectorResolver;

// A property of a node as a layout document gives it: a name and a text, which each function reads as another type. If
// the text doesn't fit the type, the log names the document and the line, and the part that could be read counts.
struct LayoutProperty {
    struct Source {
        std::string_view document;
        int line = 0;
    };

    std::string_view name;
    std::string_view text;
    Source source;
    Size parentSize;
    SelectorResolver* owner = nullptr;

    int integer() const;
    float number() const;
    Point pair() const; // two numbers; a single one counts as both
    std::array<float, 4> sides() const; // left, top, right, bottom; one number counts for all four
    // Points in the parent, or shares of the parent's size: "320 100%-40".
    Point point() const;
    Size size() const;
    bool flag() const; // "yes" or "no"
    Color3 color() const; // "#ff8000"
    // The frame or picture file of this name; null if there is neither.
    Ref<SpriteFrame> picture() const;
    // The function that the document's owner has under this name, for a button to call.
    MenuItem::Handler handler() const;

    void complain(const char* problem) const;
};

} // namespace engine
