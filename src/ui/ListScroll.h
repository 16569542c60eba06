#pragma once

#include "ui/BuildScrollView.h"

#include <algorithm>

// Scrolls a list to where the cell is the top one, but no further than its end.
inline void scrollTo(const BuildScrollView& list, const engine::Node& cell)
{
    ScrollView& view = *list.getScrollView();
    const float height = view.getViewSize().height;
    const float lowest = height - list.getContainer()->getContentSize().height;
    const float top = cell.getPositionY() + cell.getContentSize().height;
    view.setContentOffset({ 0, std::clamp(height - top, std::min(lowest, 0.f), 0.f) });
}
