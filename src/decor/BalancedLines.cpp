#include "decor/BalancedLines.h"

#include "engine/text/Label.h"

using namespace engine;

void balanceLines(Label& label)
{
    constexpr float step = 10;
    constexpr float narrowest = 0.8f; // enough for the last line to get company
    const float widest = label.getDimensions().width;
    const float height = label.getContentSize().height;
    float width = widest;
    // A label 205 wide tries 195, 185, 175 and 165, but not 155, which is below 164.
    while (width - step > widest * narrowest) {
        label.setDimensions(width - step, 0);
        if (label.getContentSize().height != height)
            break;
        width -= step;
    }
    // The loop may have left the label at a width that changed its height.
    label.setDimensions(width, 0);
}
