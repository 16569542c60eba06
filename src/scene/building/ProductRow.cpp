#include "scene/building/ProductRow.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/ShowTips.h"
#include "ui/BuildScrollView.h"

#include <algorithm>

using namespace engine;

void ProductRow::setIcon(Node& row, const std::string& frame)
{
    constexpr float width = 92;
    auto* icon = row.getChildByTag<Sprite>(6);
    icon->setSpriteFrame(frame);
    icon->setScale(width / std::max(icon->getContentSize().width, 1.f));
}

Ref<Node> ProductRow::make() const
{
    Ref<Node> row = LayoutReader::read("produceInfo.ccbi").root;
    BuildScrollView::createMenuItem(row.get());
    ShowTips::attach(*row->getChildByPath<MenuItem>({ 10, 1 }), tip, tipParameter);
    row->getChildByPath({ 4, 4 })->setVisible(false); // each row begins closed
    fill(*row);
    return row;
}

void ProductRow::fill(Node& row) const
{
    constexpr int openMark = 4;
    constexpr int closedMark = 5;
    constexpr int clock = 6;
    constexpr int timeLabel = 7;
    setIcon(row, icon);
    Node* info = row.getChildByTag(4);
    row.getChildByTag(5)->setVisible(false);
    info->getChildByTag<Label>(1)->setString(name);
    info->getChildByTag<Label>(2)->setString(count);
    info->getChildByTag<Label>(3)->setString(lock);
    bool isFree = lock.empty();
    info->getChildByTag(closedMark)->setVisible(isFree && !info->getChildByTag(openMark)->isVisible());
    for (int mark : { clock, timeLabel })
        info->getChildByTag(mark)->setVisible(isFree && !time.empty());
    info->getChildByTag<Label>(timeLabel)->setString(time);
    info->getChildByTag<Label>(timeLabel)->setColor(isHurried ? Global::globalGreen : Color3 { 255, 255, 255 });
    row.getChildByPath<MenuItem>({ 9, 1001 })->setEnabled(isFree);
}
