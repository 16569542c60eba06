#pragma once

#include "ui/BuildScrollView.h"

#include <algorithm>

inline void scrollToTop(const BuildScrollView& list)
{
    list.getScrollView()->setContentOffset(list.getScrollView()->getMinContainerOffset());
}

// Scrolls a list until the cell is at the top of the view, or until the end of the list is reached.
inline void scrollTo(const BuildScrollView& list, const engine::Node& cell)
{
    ScrollView& view = *list.getScrollView();
    const float height = view.getViewSize().height;
    const float lowest = height - list.getContainer()->getContentSize().height;
    const float top = cell.getPositionY() + cell.getContentSize().height;
    view.setContentOffset({ 0, std::clamp(height - top, std::min(lowest, 0.f), 0.f) });
}

// Scrolls a new list to the first cell for which waits returns true, unless that cell is in view already. So a player
// who has followed a mark to this list sees the reason for the mark.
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
