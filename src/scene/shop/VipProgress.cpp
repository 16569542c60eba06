/*
 * Fills the VIP part of a caller's panel: an icon, and below the highest level a bar with the gems
 * gathered since the current level began. Values are read from the player at the moment of the
 * call, so a change of his gems or level shows only after another call.
 */
#include "scene/shop/VipProgress.h"

#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

std::string VipProgress::iconOf(int level) { return level < highestLevel ? "vip_" + std::to_string(level) + ".png" : "vip_s.png"; }

void VipProgress::flushVipProgress(Node& panel)
{
    constexpr int progress = 1, icon = 4, text = 5, highestText = 6;
    constexpr int numbers = 2, bar = 4; // tags within the node progress
    int level = Global::player->getUser_state();
    bool isHighest = level >= highestLevel;
    panel.getChildByTag<Sprite>(icon)->setSpriteFrame(iconOf(level));
    panel.getChildByTag(progress)->setVisible(!isHighest);
    panel.getChildByTag(text)->setVisible(!isHighest);
    panel.getChildByTag(highestText)->setVisible(isHighest);
    setLabel(panel, highestText, Global::translate("Is Max Vip Level"));
    if (isHighest)
        return;
    // Costs are running totals, so a level spans from the previous level's cost to its own. With
    // costs of 100 and 500 and 200 gems, the label reads 100/400 and the bar stands at 25 percent.
    std::int64_t start = level ? Player::getVipCost(level - 1) : 0;
    std::int64_t end = Player::getVipCost(level);
    std::int64_t gems = Global::player->getMaxGemNum();
    Node* holder = panel.getChildByTag(progress);
    // Without this, a second call for the same panel would lay a new bar over the old one.
    holder->removeChildByTag(bar);
    auto filled = ProgressBar::createWithSpriteFrameName(level == highestLevel - 1 ? "svip_process.png" : "vip_process.png");
    // The divisor is at least 1, so two equal costs cannot cause a division by zero.
    filled->setPercentage(static_cast<float>(gems - start) * 100 / static_cast<float>(std::max<std::int64_t>(end - start, 1)));
    holder->addChild(filled, 0, bar);
    holder->getChildByTag(numbers)->setZOrder(100);
    setLabel(*holder, numbers, std::to_string(gems - start) + "/" + std::to_string(end - start));
    auto nameOf = [](int vip) { return Global::translate("vip_" + std::to_string(vip)); };
    setLabel(panel, text, Global::translate("buy_vip_info", nameOf(level), static_cast<int>(end - gems), nameOf(level + 1)));
}
