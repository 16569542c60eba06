/*
 * Puts rewards into the slots that a row's layout already has, each with its picture, amount and
 * tip. Slots without a reward are hidden, and rewards beyond the last slot are left out.
 */
#include "scene/activity/AwardIcons.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "scene/ShowTips.h"

using namespace engine;

namespace {

void fill(Node& slot, const AwardObj& award)
{
    constexpr float iconWidth = 74, badgeWidth = 30, roomForAmount = 96;
    RewardLook look = RewardLook::of(award);
    auto* icon = slot.getChildByTag<Sprite>(AwardIcons::Icon);
    // A reward whose look names no icon leaves the icon hidden.
    icon->setVisible(!look.icon.empty());
    look.picture(
        { icon, slot.getChildByTag<Sprite>(AwardIcons::Frame), slot.getChildByTag<Sprite>(AwardIcons::Badge) }, iconWidth, badgeWidth);
    auto* amount = slot.getChildByTag<Label>(AwardIcons::Amount);
    amount->setString("x" + str_kit::getLongNumString(award.getNum()));
    fit(*amount, roomForAmount);
    ShowTips::attach(slot, award);
}

} // namespace

void AwardIcons::commonCreateAwardIcon(Node& row, const std::vector<AwardObj>& awards)
{
    for (std::size_t i = 0; i < most; ++i) {
        // Slot tags start at 1. With two rewards, slots 1 and 2 are filled and 3 and 4 are hidden.
        Node* slot = row.getChildByPath({ tag, static_cast<int>(i) + 1 });
        slot->setVisible(i < awards.size());
        if (i < awards.size())
            fill(*slot, awards[i]);
    }
}
