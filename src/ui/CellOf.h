#pragma once

#include "ui/ScrollViewContentProducer.h"

// What hasNode answers for a list whose items stay the same objects: the tag of the cell that shows the wanted one, or newCell.
inline int cellOf(const engine::Object* wanted, const ScrollViewContentProducer::Cells& cells)
{
    for (const auto& [tag, item] : cells)
        if (item.get() == wanted)
            return tag;
    return ScrollViewContentProducer::newCell;
}
