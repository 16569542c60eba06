#pragma once

#include "engine/widget/MenuItem.h"

// Lets the chosen one of several tabs look pressed and take no taps.
inline void markTab(engine::MenuItem& tab, bool isChosen)
{
    tab.setEnabled(!isChosen);
    if (isChosen)
        tab.selected();
    else
        tab.unselected();
}
