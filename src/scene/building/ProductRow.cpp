/*
 * Makes the row of a product and later refreshes it in place. `make` sets up what stays for the
 * row's whole life, such as the tap button and the tip, and leaves the rest to `fill`. As `fill`
 * also runs on rows that are already shown, it leaves the mark of an open row alone and sets
 * everything else to match it.
 */
#include "scene/building/ProductRow.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/ShowTips.h"
#include "ui/BuildScrollView.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"
#include "ui/StrikeOut.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int tapItem = 1001;

} // namespace

void ProductRow::setIcon(Node& row, const std::string& frame)
{
    constexpr float width = 92;
    auto* icon = row.getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(frame);
    // Gives icons of all sizes the same width: a picture 184 wide is scaled by 0.5. The lower
    // bound of 1 prevents a division by zero.
    icon->setScale(width / std::max(icon->getContentSize().width, 1.f));
}

Ref<Node> ProductRow::make() const
{
    Ref<Node> row = LayoutReader::read("produceInfo.ccbi").root;
    BuildScrollView::createMenuItem(row.get());
    ShowTips::attach(*row->getChildByPath<MenuItem>({ TipMenu, 1 }), tip, tipParameter);
    // Has to come before `fill`, which reads this mark to decide about the other one.
    row->getChildByPath({ Offer, OpenMark })->setVisible(false); // each row begins closed, without the mark of an open row
    fill(*row);
    return row;
}

void ProductRow::fill(Node& row) const
{
    setIcon(row, icon);
    Node* info = row.getChildByTag(Offer);
    // The layout holds the parts for an offer and for a running order side by side; this row needs
    // only the offer.
    row.getChildByTag(Order)->setVisible(false);
    setLabel(*info, NameLabel, name);
    setLabel(*info, CountLabel, count);
    setLabel(*info, LockLabel, lock);
    bool isFree = lock.empty();
    // The closed mark shows only if the open one doesn't, so refreshing an open row doesn't give
    // it both marks.
    info->getChildByTag(ClosedMark)->setVisible(isFree && !info->getChildByTag(OpenMark)->isVisible());
    for (int mark : { Clock, TimeLabel })
        info->getChildByTag(mark)->setVisible(isFree && !time.empty());
    setLabel(*info, TimeLabel, time);
    info->getChildByTag<Label>(TimeLabel)->setColor(isHurried ? Global::globalGreen : Color3 { 255, 255, 255 });
    setLabel(*info, UsualTime, usualTime);
    // The usual time stands behind the current one and the line runs through it, so both steps
    // need the final texts and must keep this order.
    placeBehind(*info->getChildByTag(UsualTime), *info->getChildByTag(TimeLabel));
    strikeOut(*info->getChildByTag(Strike), *info->getChildByTag<Label>(UsualTime));
    for (int part : { UsualTime, Strike })
        info->getChildByTag(part)->setVisible(isFree && !usualTime.empty());
    // A locked product can't be opened, so nothing can be ordered from it.
    row.getChildByPath<MenuItem>({ TapMenu, tapItem })->setEnabled(isFree);
}
