#pragma once

#include "engine/scene/Node.h"

#include <map>

class BuildScrollView;

// Makes the cells of a BuildScrollView from its items. Screens that have a list derive from it.
class ScrollViewContentProducer {
public:
    // The items that the list shows; the keys are the tags of their cells.
    using Cells = std::map<int, engine::Ref<engine::Object>>;
    static constexpr int newCell = 2147483647;
    static constexpr int noCell = -1;

    virtual ~ScrollViewContentProducer() = default;

    // Makes the cell for an item. If it returns null, the item isn't shown.
    virtual engine::Ref<engine::Node> createInfoNode(engine::Object* item) = 0;
    // Makes the detail part that opens below a cell when it is tapped. If it returns null, nothing opens.
    virtual engine::Ref<engine::Node> createContentNode(engine::Object* /*item*/, BuildScrollView*) { return nullptr; }

    // Called when a list is rebuilt. Returns the tag of the cell that shows this item already, newCell to make a new
    // cell, or noCell to leave the item out. If a cell is kept, flashNode and flashContentNode update it and its detail
    // part.
    virtual int hasNode(engine::Object* /*item*/, const Cells&) { return newCell; }
    virtual void flashNode(engine::Object* /*item*/, engine::Node* /*cell*/) { }
    virtual void flashContentNode(engine::Object* /*item*/, engine::Node* /*detail*/) { }
};
