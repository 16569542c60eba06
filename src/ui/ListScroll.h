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

// Scrolls a new list to the first cell that waits for the player, if its end can't be seen yet. Else no row would tell why
// there is a mark on the way to it.
template <class Waits> void scrollToFirst(const BuildScrollView& list, Waits waits)
{
    const float lowestSeen = -list.getScrollView()->getContentOffset().y;
    for (const engine::Ref<engine::Node>& cell : list.getContainer()->getChildren())
        if (waits(*cell)) {
            if (cell->getPositionY() < lowestSeen)
                scrollTo(list, *cell);
            return;
        }
}
