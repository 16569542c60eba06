/*
 * Wraps a node in a vertical scroll view, which takes touches and clips only if the content is
 * higher than the limit.
 */
#include "ui/ScrollArea.h"

#include <algorithm>

using namespace engine;

Ref<ScrollView> createScrollArea(const Ref<Node>& content, float mostHeight)
{
    const Size size = content->getContentSize();
    const bool isHigher = size.height > mostHeight;
    if (content->getParent())
        content->removeFromParent();
    content->setAnchorPoint(0, 0);
    content->setPosition(0, 0);
    auto container = Node::create();
    container->setContentSize(size);
    container->addChild(content);
    auto area = ScrollView::create({ size.width, std::min(size.height, mostHeight) }, container);
    area->setDirection(ScrollDirection::Vertical);
    // The smallest offset shows the top of the content: 500 points in a view of 300 start with the
    // upper 300.
    area->setContentOffset(area->getMinContainerOffset());
    area->setTouchEnabled(isHigher);
    area->setClippingToBounds(isHigher);
    return area;
}
