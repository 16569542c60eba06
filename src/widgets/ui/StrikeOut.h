#pragma once

#include "engine/text/Label.h"

// Draws a line through an old price or a time that no longer holds, as wide as its text.
inline void strikeOut(engine::Node& line, const engine::Label& text)
{
    const engine::Size size = text.getContentSize();
    line.setContentSize(size.width, line.getContentSize().height);
    line.setPosition(text.getNodeToParentTransform().apply(engine::Point { size.width / 2, size.height / 2 }));
}
