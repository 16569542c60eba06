/*
 * Puts a reward's picture and name and an "owned/needed" text into the nodes of one cell. Nothing
 * is kept between calls, so a changed stock shows only when the caller fills the cell again.
 */
#include "scene/officer/CostCell.h"

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

void CostCell::fill(Node& cell, const RewardLook& look, std::int64_t owned, std::int64_t needed, Color3 enough)
{
    enum Part { Icon = 1, Frame, Badge, Name, Amount };
    constexpr float iconWidth = 84, badgeWidth = 28;
    look.picture(
        { cell.getChildByTag<Sprite>(Icon), cell.getChildByTag<Sprite>(Frame), cell.getChildByTag<Sprite>(Badge) }, iconWidth, badgeWidth);
    setLabel(cell, Name, look.name);
    auto* amount = cell.getChildByTag<Label>(Amount);
    constexpr int tooLong = 100'000; // two such numbers don't fit the cell
    // Both numbers take the same form, chosen by the larger one: with 100,000 owned and 50 needed,
    // the 50 goes through getLongNumString() too.
    auto* textOf = std::max(owned, needed) < tooLong ? &str_kit::i64toa : &str_kit::getLongNumString;
    amount->setString(textOf(owned) + "/" + textOf(needed));
    amount->setColor(owned < needed ? Global::globalRed : enough);
}
