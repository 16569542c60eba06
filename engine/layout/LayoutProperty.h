#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/widget/MenuItem.h"

#include <array>
#include <string>
#include <string_view>

namespace engine {

class SelectorResolver;

// A property of a node as a layout document gives it: a name and a text, read as whatever the node
// needs. A text that doesn't fit costs a log line with the document's name and the line, and counts as
// far as it could be read.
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
    Point pair() const; // a single number stands for both
    std::array<float, 4> sides() const; // left, top, right, bottom; or one number for all
    // Points of the parent, or shares of it: "320 100%-40".
    Point point() const;
    Size size() const;
    bool flag() const; // "yes" or "no"
    Color3 color() const; // "#ff8000"
    // A frame of a loaded sprite sheet or a picture file; null where there is neither.
    Ref<SpriteFrame> picture() const;
    // What the game says under this key; a text that is no key stands for itself.
    std::string translated() const;
    // What the owner does under this name.
    MenuItem::Handler handler() const;

    void complain(const char* problem) const;

    static inline std::string (*translate)(std::string_view key) = nullptr; // set by the game once it has texts
};

} // namespace engine
