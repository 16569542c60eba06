/*
 * Fits labels to their place, either by searching for a narrower wrapping width or by scaling.
 */
#include "decor/BalancedLines.h"

#include "engine/text/Label.h"

#include <algorithm>

using namespace engine;

void balanceLines(Label& label)
{
    constexpr float close = 10;
    constexpr float narrowest = 0.8f; // the narrowest width that is tried, as a part of the label's width
    const float height = label.getContentSize().height;
    float width = label.getDimensions().width;
    // Halves the gap between a width that keeps the height and one taken as too narrow. For 300,
    // the gap shrinks from 60 to 7.5 in three tries.
    for (float tooNarrow = width * narrowest; width - tooNarrow > close;) {
        float middle = (width + tooNarrow) / 2;
        label.setDimensions(middle, 0);
        (label.getContentSize().height == height ? width : tooNarrow) = middle;
    }
    // The last width tried may have been too narrow.
    label.setDimensions(width, 0);
}

// The lower limit of 1 avoids dividing by zero for an empty text.
void fit(Label& label, float room) { label.setScale(std::min(1.f, room / std::max(1.f, label.getContentSize().width))); }
