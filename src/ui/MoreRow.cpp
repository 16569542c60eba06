/*
 * Builds the row that stands for the items a list doesn't show yet, from a layout file, and makes
 * its whole area a button.
 */
#include "ui/MoreRow.h"

#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"

using namespace engine;

Ref<Node> createMoreRow(MenuItem::Handler showMore)
{
    constexpr int caption = 1, menu = 9;
    Ref<Node> row = LayoutReader::read("email_more.ccbi").root;
    row->getChildByTag<Label>(caption)->setString(Global::translate("showMore"));
    auto area = MenuItem::create(std::move(showMore));
    // The item has no picture that could give it a size, so it takes the row's.
    area->setContentSize(row->getContentSize());
    area->setAnchorPoint(0, 0);
    row->getChildByTag(menu)->addChild(area);
    return row;
}
