#pragma once

#include "engine/widget/Menu.h"
#include "kit/Comparator.h"

// A node in a ListNode, and the index that gives it its place.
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

// Stacks a few nodes in the order of their indices. Invisible ones take no room, so whoever shows or hides
// one calls resetLocation. Menu items work as buttons.
class ListNode : public engine::Node, public Comparator {
public:
    enum Mode { Up = 1, Down, Left, Right };

    static engine::Ref<ListNode> create() { return engine::createNode<ListNode>(); }
    bool init() override;
    void setMode(Mode mode) { m_mode = mode; }

    // Takes the place of the node that has the index.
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
