#pragma once

#include "engine/text/Label.h"

// Draws a line through an old price, as wide as the price's text.
inline void strikeOut(engine::Node& line, const engine::Label& price)
{
    const engine::Size size = price.getContentSize();
    line.setContentSize(size.width, line.getContentSize().height);
    line.setPosition(price.getNodeToParentTransform().apply(engine::Point { size.width / 2, size.height / 2 }));
}
