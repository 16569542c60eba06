#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Image.h"

#include <memory>
#include <string>

namespace engine {

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Center, Bottom };

struct TextStyle {
    // A family, with "-Bold" behind it for its bold face, or a font file among the assets.
    std::string fontName = "Helvetica";
    float fontSize = 12;
    // Text wraps at the width and is cut off at the height; 0 leaves that side to the text.
    Size dimensions;
    HorizontalAlignment horizontal = HorizontalAlignment::Center;
    VerticalAlignment vertical = VerticalAlignment::Top;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text broken into lines. All lines of a font and size are equally high and have their letters at the
// same height, whatever fonts stand in for missing letters.
//
// Any bytes are taken as UTF-8; what isn't shows as replacement signs.
class TextLayout {
public:
    TextLayout(std::string_view text, const TextStyle& style);
    ~TextLayout();

    // In whole points.
    Size getSize() const { return m_size; }
    // White letters on nothing, for a screen of so many pixels a point.
    Image paint(float pixelsPerPointX, float pixelsPerPointY) const;

private:
    struct Lines;
    std::unique_ptr<Lines> m_lines;
    Size m_size;
};

} // namespace engine
