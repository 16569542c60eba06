#pragma once

#include "engine/widget/Menu.h"
#include "kit/Comparator.h"

class NodeEntry : public engine::Object {
public:
    NodeEntry(int index, engine::Ref<engine::Node> node)
        : index(index)
        , node(std::move(node))
    {
    }

    const int index;
    const engine::Ref<engine::Node> node;
};

// Places nodes in a row or a column, in the order of their indices. Invisible nodes take no room: call resetLocation after
// showing or hiding one. Menu items can be tapped.
class ListNode : public engine::Node, public Comparator {
public:
    enum Mode { Up = 1, Down, Left, Right };

    static engine::Ref<ListNode> create() { return engine::createNode<ListNode>(); }
    bool init() override;
    void setMode(Mode mode) { m_mode = mode; }

    // Adds a node. It replaces the node that has this index.
    void addNode(int index, const engine::Ref<engine::Node>& node);
    void removeNode(int index);
    void removeNode(engine::Node* node);
    void resetLocation();

    int compare(engine::Object* a, engine::Object* b) override;

private:
    template <class Matches> void removeEntry(Matches matches);

    engine::Ref<engine::Menu> m_menu = engine::Menu::create();
    std::vector<engine::Ref<NodeEntry>> m_entries;
    Mode m_mode = Down;
};
