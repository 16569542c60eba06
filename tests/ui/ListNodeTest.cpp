/*
 * Checks where a list puts its nodes when some are added out of order, hidden, replaced or
 * removed.
 */
#include "ui/ListNode.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(ListNodeTest, StacksWhatShowsInTheOrderOfTheIndices)
{
    auto sized = [](Ref<Node> node, float height) {
        node->setContentSize(50, height);
        return node;
    };
    auto list = ListNode::create();
    auto first = sized(Node::create(), 60);
    auto second = sized(MenuItem::create(), 30);
    auto last = sized(Node::create(), 40.5f);
    list->addNode(4, last);
    list->addNode(0, first);
    list->addNode(2, second);
    EXPECT_EQ(first->getPositionY(), 0);
    // The first node is 60 high and a gap of 2 follows, which gives -62. The next place is 30 + 2
    // further down, at -94.
    EXPECT_EQ(second->getPositionY(), -62);
    EXPECT_EQ(last->getPositionY(), -94);
    EXPECT_TRUE(as<Menu>(second->getParent()));

    second->setVisible(false);
    list->resetLocation();
    // A hidden node takes up neither its height nor a gap.
    EXPECT_EQ(last->getPositionY(), -62);

    auto other = sized(Node::create(), 10);
    list->addNode(2, other); // replaces the menu item with this index
    EXPECT_FALSE(second->getParent());
    EXPECT_EQ(last->getPositionY(), -74);
    list->removeNode(first.get());
    // No node has this index, and the call changes nothing.
    list->removeNode(7);
    EXPECT_EQ(last->getPositionY(), -12);
    list->addNode(5, first);
    EXPECT_EQ(first->getPositionY(), -54); // the last node is 41.5 high; the place below it is rounded down to a whole point
    list->setMode(ListNode::Right);
    list->resetLocation();
    // Two nodes of width 50 come before this one, each with a gap of 2: 2 * 52 = 104.
    EXPECT_EQ(first->getPosition(), (Point { 104, 0 }));
}
