#pragma once

#include "engine/widget/MenuItem.h"

// The chosen one of several tabs looks pressed and can't be tapped.
inline void markTab(engine::MenuItem& tab, bool isChosen)
{
    tab.setEnabled(!isChosen);
    if (isChosen)
        tab.selected();
    else
        tab.unselected();
}
