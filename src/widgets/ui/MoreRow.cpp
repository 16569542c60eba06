/*
 * Fills a row from a layout with its caption and lays a tap area over the whole row.
 */
#include "ui/MoreRow.h"

#include "engine/base/Translation.h"
#include "engine/layout/LayoutReader.h"
#include "ui/SetLabel.h"

using namespace engine;

Ref<Node> createMoreRow(MenuItem::Handler showMore)
{
    constexpr int caption = 1, menu = 9;
    Ref<Node> row = LayoutReader::read("email_more.ccbi").root;
    setLabel(*row, caption, translated("showMore"));
    auto area = MenuItem::create(std::move(showMore));
    area->setContentSize(row->getContentSize());
    area->setAnchorPoint(0, 0);
    // The layout must have a node 9, whereas a lacking caption is only logged.
    row->getChildByTag(menu)->addChild(area);
    return row;
}
