#pragma once

#include "engine/scene/Node.h"

#include <map>

class BuildScrollView;

// Makes the cells of a BuildScrollView out of its items. A screen mixes it in.
class ScrollViewContentProducer {
public:
    // The items that the list shows, by the tags of their cells.
    using Cells = std::map<int, engine::Ref<engine::Object>>;
    static constexpr int newCell = 2147483647;
    static constexpr int noCell = -1;

    virtual ~ScrollViewContentProducer() = default;

    // The cell for an item. Null leaves the item out.
    virtual engine::Ref<engine::Node> createInfoNode(engine::Object* item) = 0;
    // What opens below the cell when it is tapped. Null: nothing opens.
    virtual engine::Ref<engine::Node> createContentNode(engine::Object* /*item*/, BuildScrollView*) { return nullptr; }

    // For a list that is rebuilt: the tag of the cell that shows this item already, newCell, or noCell to
    // leave the item out. The other two bring up to date what is used again.
    virtual int hasNode(engine::Object* /*item*/, const Cells&) { return newCell; }
    virtual void flashNode(engine::Object* /*item*/, engine::Node* /*cell*/) { }
    virtual void flashContentNode(engine::Object* /*item*/, engine::Node* /*detail*/) { }
};
