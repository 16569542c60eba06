#pragma once

#include "ui/ScrollViewContentProducer.h"

// What hasNode answers for a list that uses its cells again: the tag of the first one whose item is the wanted one, or newCell.
template <class IsWanted> int cellWhere(const ScrollViewContentProducer::Cells& cells, IsWanted isWanted)
{
    for (const auto& [tag, item] : cells)
        if (isWanted(item))
            return tag;
    return ScrollViewContentProducer::newCell;
}

// Where the items stay the same objects
inline int cellOf(const engine::Object* wanted, const ScrollViewContentProducer::Cells& cells)
{
    return cellWhere(cells, [wanted](const engine::Ref<engine::Object>& item) { return item.get() == wanted; });
}
