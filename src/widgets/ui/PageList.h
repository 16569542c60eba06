/*
 * Adds an empty list to the middle of a page, 12 points above its lower edge; a page 500 high
 * gives a list 480 high.
 */
#pragma once

#include "ui/BuildScrollView.h"
#include "ui/ListPlace.h"

inline engine::Ref<BuildScrollView> addPageList(engine::Node& page, ScrollViewContentProducer* producer)
{
    constexpr float above = 8, below = 12;
    const engine::Size size = page.getContentSize();
    auto list = BuildScrollView::create({ listWidth, size.height - above - below }, {}, producer, 8);
    list->setPosition((size.width - listWidth) / 2, below);
    page.addChild(list);
    return list;
}
