#pragma once

#include "ui/ScrollViewContentProducer.h"

// Returns the tag of the cell that shows the wanted object, or newCell. For hasNode, where a list always gets the same
// objects.
inline int cellOf(const engine::Object* wanted, const ScrollViewContentProducer::Cells& cells)
{
    for (const auto& [tag, item] : cells)
        if (item.get() == wanted)
            return tag;
    return ScrollViewContentProducer::newCell;
}
