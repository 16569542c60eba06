/*
 * Keeps nodes sorted by index and lays them out one after another from the origin. Adding and
 * removing both go through removeEntry and end in resetLocation, which sorts the entries with
 * compare and places the visible ones anew.
 */
#include "ui/ListNode.h"

using namespace engine;

bool ListNode::init()
{
    addChild(m_menu);
    return true;
}

void ListNode::addNode(int index, const Ref<Node>& node)
{
    // Removing comes first, so an index never has two entries, and a node that is added again
    // under its index has left its old parent.
    removeEntry([index](const NodeEntry& entry) { return entry.index == index; });
    Node* parent = as<MenuItem>(node) ? m_menu.get() : static_cast<Node*>(this);
    parent->addChild(node, 0, index);
    m_entries.push_back(make<NodeEntry>(index, node));
    resetLocation();
}

template <class Matches> void ListNode::removeEntry(Matches matches)
{
    auto found = std::find_if(m_entries.begin(), m_entries.end(), [&matches](const Ref<NodeEntry>& entry) { return matches(*entry); });
    if (found == m_entries.end())
        return;
    // This reference keeps the entry and its node alive after the erase.
    Ref<NodeEntry> entry = *found;
    m_entries.erase(found);
    entry->node->removeFromParent();
}

void ListNode::removeNode(int index)
{
    removeEntry([index](const NodeEntry& entry) { return entry.index == index; });
    resetLocation();
}

void ListNode::removeNode(Node* node)
{
    removeEntry([node](const NodeEntry& entry) { return entry.node.get() == node; });
    resetLocation();
}

int ListNode::compare(Object* a, Object* b)
{
    int first = as<NodeEntry>(a)->index;
    int second = as<NodeEntry>(b)->index;
    return first < second ? -1 : first > second;
}

void ListNode::resetLocation()
{
    constexpr float gap = 2;
    shellSort(m_entries, this);
    Point place;
    for (const Ref<NodeEntry>& entry : m_entries) {
        Node& node = *entry->node;
        if (!node.isVisible())
            continue;
        node.setPosition(place);
        float width = node.getContentSize().width * node.getScaleX() + gap;
        float height = node.getContentSize().height * node.getScaleY() + gap;
        // Modes start at 1, so the first step is a filler. With Down, a node 50.5 high moves the
        // next one by -52.5, which is cut to -52.
        const Point steps[] = { {}, { 0, height }, { 0, -height }, { -width, 0 }, { width, 0 } };
        place = place + steps[m_mode];
        place = { std::trunc(place.x), std::trunc(place.y) };
    }
}
