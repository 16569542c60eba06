#pragma once

#include "engine/text/Label.h"

// Lays a line over a price that holds no more, no longer than the price.
inline void strikeOut(engine::Node& line, const engine::Label& price)
{
    const engine::Size size = price.getContentSize();
    line.setContentSize(size.width, line.getContentSize().height);
    line.setPosition(price.getNodeToParentTransform().apply(engine::Point { size.width / 2, size.height / 2 }));
}
