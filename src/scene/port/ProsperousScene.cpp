/*
 * Shows the player's prosperity with its bonuses now and at the next level, and sells the points
 * that are missing. flushScene redraws everything from Global::player, once at the start and again
 * whenever an event reports a change. A purchase doesn't redraw anything itself: the new value
 * comes in through change.
 */
#include "scene/port/ProsperousScene.h"

#include "dialogs/NodeTranslator.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerHandler.h"
#include "game/main/PlayerPushes.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "scene/map/ProsperityLook.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int highestLevel = 10;

// Nodes of prosperous_scene.ccbi
enum Part { Title = 1, Bar = 3, Value, Picture = 7, LevelPicture, Now, Next, NowCaption, NextCaption, Highest };
enum WorthPart { FirstStar = 1, SecondStar, Bonuses }; // nodes of prosperous_worth.ccbi

// Puts each bonus that the value earns on its own line, with a line break only between two. With
// neither, a text says so.
std::string worthOf(int value)
{
    std::string text;
    if (Player::getBoomProductBuffLevel(value) > 0)
        text = Global::translate("prosperous_productBuff_info", Player::getBoomProductBuffValue(value));
    if (Player::getBoomFightBuffLevel(value) > 0)
        text += (text.empty() ? "" : "\n") + Global::translate("prosperous_fightBuff_info", Player::getBoomFightBuffValue(value));
    return text.empty() ? Global::translate("prosperous_no_buff") : text;
}

void showWorth(const Node& part, int value)
{
    // Adds two conditions as 0 or 1. They are the same ones that worthOf tests, so the number of
    // stars matches the number of lines.
    const int bonuses = (Player::getBoomProductBuffLevel(value) > 0) + (Player::getBoomFightBuffLevel(value) > 0);
    part.getChildByTag(FirstStar)->setVisible(bonuses > 0);
    part.getChildByTag(SecondStar)->setVisible(bonuses > 1);
    setLabel(part, Bonuses, worthOf(value));
}

} // namespace

// The prosperity in percent of its limit: 150 of 200 gives 75. A limit of 0 counts as full, which
// avoids a division by zero. The result can exceed 100 if the value is above the limit.
float ProsperousScene::getShare()
{
    int most = Global::player->getBoomLimitValue();
    return most > 0 ? static_cast<float>(Global::player->getBoomValue()) * 100 / static_cast<float>(most) : 100;
}

Color3 ProsperousScene::getColor(float share) { return ProsperityLook::of(share).color; }

bool ProsperousScene::init()
{
    if (!PopupScreen::init("prosperous_scene.ccbi"))
        return false;
    flushScene();
    NodeTranslator::transZoomIn(m_root.get());
    return true;
}

MenuItem::Handler ProsperousScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &ProsperousScene::close } }, { "addProsperous", { this, &ProsperousScene::addProsperous } } });
}

void ProsperousScene::flushScene()
{
    int value = Global::player->getBoomValue();
    int level = Player::getBoomLevel(value);
    // Levels up to 3 get the first picture, 4 to 6 the second, and higher ones the third.
    const char* picture = level > 6 ? "prosperous_build_3.png" : level > 3 ? "prosperous_build_2.png" : "prosperous_build_1.png";
    m_root->getChildByTag<Sprite>(Picture)->setSpriteFrame(picture);
    m_root->getChildByTag<Sprite>(LevelPicture)->setSpriteFrame("prosperous_" + std::to_string(std::min(level, highestLevel)) + ".png");
    auto* number = m_root->getChildByTag<Label>(Value);
    number->setString(Global::translate("scheduleChapter", value, Global::player->getBoomLimitValue()));
    number->setColor(getColor());

    // The limits belong to the lower colour: exactly 80 is still yellow, and exactly 20 is red.
    const char* bar = getShare() > 80 ? "prosperous_bar_green.png"
        : getShare() > 20             ? "prosperous_bar_yellow.png"
                                      : "prosperous_bar_red.png";
    // The bar's colour is fixed by the frame it is created with, so each refresh replaces the bar.
    // On the first one there is none to remove.
    if (m_bar)
        m_bar->removeFromParent();
    m_bar = ProgressBar::createWithSpriteFrameName(bar);
    m_bar->setPosition(m_root->getChildByTag(Bar)->getPosition());
    // Capped, because getShare can go above 100.
    m_bar->setPercentage(std::min(getShare(), 100.f));
    m_root->addChild(m_bar, 1);

    showWorth(*m_root->getChildByTag(Now), value);
    const std::vector<int>& thresholds = Player::boomConfigerArray;
    // Also guards the index below: the level has to be smaller than the number of thresholds. With
    // 12 thresholds, level 10 is the highest; with 8, level 8 is.
    bool isHighest = level >= std::min(highestLevel, static_cast<int>(thresholds.size()));
    // The level doubles as the index of the next threshold, as counting starts at 0: level 3 reads
    // the fourth entry. At the top the current value fills in, and the parts that show it are
    // hidden.
    int next = isHighest ? value : thresholds[static_cast<std::size_t>(level)];
    setLabel(*m_root, NextCaption, Global::translate("prosperous_next_lv_1", next));
    for (int part : { NextCaption, Next })
        m_root->getChildByTag(part)->setVisible(!isHighest);
    m_root->getChildByTag(Highest)->setVisible(isHighest);
    showWorth(*m_root->getChildByTag(Next), next);
}

void ProsperousScene::change(Object*, int code)
{
    if (code == PlayerPushes::eventProsperity || code == LoginHandle::eventPlayerReplaced)
        flushScene();
}

void ProsperousScene::addProsperous()
{
    // Passed on as a function, not as a number, so that the price can be worked out again from the
    // player's current values.
    auto cost = [] {
        std::int64_t missing = std::int64_t(Global::player->getBoomLimitValue()) - Global::player->getBoomValue();
        // The product is limited in 64 bits before the cast, so it can't overflow an int. A value
        // above the limit makes it negative, and the price becomes 0.
        return static_cast<int>(std::clamp<std::int64_t>(missing * Player::boomGemCostOnePoint, 0, Player::boomGemCostLimit));
    };
    // With nothing to pay for, the player gets a message in place of the question.
    if (cost() == 0)
        return toast("prosperous_add_tips_1");
    SpeedUp::askForNow(cost, "prosperous_buy_tip", "confirm", SpeedUp::NoKind, [] { make<PlayerHandler>()->recoverBoom(); });
}
