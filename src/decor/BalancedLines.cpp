#include "decor/BalancedLines.h"

#include "engine/text/Label.h"

using namespace engine;

void balanceLines(Label& label)
{
    constexpr float close = 10;
    const float height = label.getContentSize().height;
    float width = label.getDimensions().width;
    for (float tooNarrow = width / 2; width - tooNarrow > close;) {
        float middle = (width + tooNarrow) / 2;
        label.setDimensions(middle, 0);
        (label.getContentSize().height == height ? width : tooNarrow) = middle;
    }
    label.setDimensions(width, 0);
}
