#pragma once

#include "engine/base/Geometry.h"
#include "engine/draw/Image.h"
#include "engine/text/Fonts.h"

#include <memory>
#include <string>

namespace engine {

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Center, Bottom };

struct TextStyle {
    // The name of a font family, with "-Bold" behind it for the bold face, or of a font file in the assets.
    std::string fontName = defaultFont;
    float fontSize = 12;
    // The text wraps at the width and is cut off at the height. A side that is 0 is as long as the text needs.
    Size dimensions;
    HorizontalAlignment horizontal = HorizontalAlignment::Center;
    VerticalAlignment vertical = VerticalAlignment::Top;

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text broken into lines. All lines of the same font and size are equally high and have their letters at the same
// height, also where another font has to stand in for missing letters.
//
// Any bytes are read as UTF-8; invalid ones show as replacement characters.
class TextLayout {
public:
    TextLayout(std::string_view text, const TextStyle& style);
    ~TextLayout();

    Size getSize() const { return m_size; }
    // Paints white letters on a transparent picture, for a screen with so many pixels a point.
    Image paint(float pixelsPerPointX, float pixelsPerPointY) const;

private:
    struct Lines;
    std::unique_ptr<Lines> m_lines;
    Size m_size;
};

} // namespace engine
