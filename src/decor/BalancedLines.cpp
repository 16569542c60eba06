#include "decor/BalancedLines.h"

#include "engine/text/Label.h"

using namespace engine;

void balanceLines(Label& label)
{
    constexpr float step = 10;
    const float widest = label.getDimensions().width;
    const float height = label.getContentSize().height;
    float width = widest;
    while (width > widest / 2 + step) {
        label.setDimensions(width - step, 0);
        if (label.getContentSize().height != height)
            break;
        width -= step;
    }
    label.setDimensions(width, 0);
}
