/*
 * Runs an activity in which the player pays gems for one throw of a die or ten, and a board plays
 * the steps. A choice sends the request and starts roll(); the answer and the timer of one second
 * may come in either order, and rolled() goes on once both are there. The board then calls
 * arrived(), and rest() makes the page ready for the next throw. Throughout, m_isThrowing keeps
 * the buttons disabled, holds back updates and puts off closing.
 */
#include "scene/lottery/ActivityLuckyRouletteScene.h"

#include "animatePacker/AnimatePacker.h"
#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/AwardPane.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/DiceActivity.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/shop/Cashier.h"
#include "scene/lottery/DiceBoard.h"
#include "scene/lottery/DiceShowAwardScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<ActivityLuckyRouletteScene> activityLuckyRouletteScene("ActivityLuckyRouletteScene");

enum Part { Buttons = 1, OnePrice = 3, TenPrice, Die, Throws }; // nodes of activity_LuckyRoulette_Node.ccbi
enum Button { One = 1, Ten };
constexpr int severalThrows = 10;
constexpr const char* dieAnimation = "UIResource/public/treasureisland_ani.xml";

AnimatePacker& packer() { return *Singleton<AnimatePacker>::getInstance(); }
DiceActivity* dice() { return ActivityManager::find<DiceActivity>(); }
// Without the activity this is 0, which change() treats like one that has ended.
int secondsLeft() { return dice() ? dice()->getEndTime() - client::currentRectifiedTimeSeconds() : 0; }

// A limit below 1 means that there is none. With a limit of 50 and 45 throws made, one more is
// possible (46), but ten are not (55). The activity must exist.
bool areLeft(int throws) { return dice()->getLimitCnt() < 1 || dice()->getCurrentCnt() + throws <= dice()->getLimitCnt(); }

} // namespace

bool ActivityLuckyRouletteScene::init()
{
    // Tests for the activity first, as the rest of init() uses it without asking again.
    if (!dice() || !ActivityPage::init("ActivityLuckyRoulette_title", "promotion_dice.png"))
        return false;
    setText(Global::translate("efficient_promotions_des_29"));
    countDown(secondsLeft);
    m_controls = LayoutReader::read("activity_LuckyRoulette_Node.ccbi", this).root;
    m_controls->setPosition(margin, 10);
    addChild(m_controls, 1);
    const Size room = roomBelowText();
    // The board takes the room above the controls: if these are 100 high, foot is 106 and the
    // board starts at 116.
    const float foot = m_controls->getContentSize().height + 6;
    m_board = DiceBoard::create({ room.width, room.height - foot }, dice()->getDiceElementList());
    m_board->setPosition(margin, 10 + foot);
    addChild(m_board);
    showDie("craps_1.png");
    flush();
    return true;
}

void ActivityLuckyRouletteScene::onEnter()
{
    // Loaded before the page enters and freed after it has left, so that the animation is there as
    // long as the page is on stage.
    packer().loadAnimations(dieAnimation);
    ActivityPage::onEnter();
}

void ActivityLuckyRouletteScene::onExit()
{
    ActivityPage::onExit();
    packer().freeAnimations(dieAnimation);
}

MenuItem::Handler ActivityLuckyRouletteScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "choiceOneStep", { this, &ActivityLuckyRouletteScene::choiceOneStep } },
            { "choiceTenStep", { this, &ActivityLuckyRouletteScene::choiceTenStep } } },
        ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

void ActivityLuckyRouletteScene::choiceOneStep()
{
    if (!dice())
        return close();
    // The order matters: the request goes out only if the gems may be spent, and the die rolls
    // only if the request was sent. No test for throws left is needed, because flushCount()
    // disables the button when there are none.
    if (Cashier::maySpend(dice()->getSingleGemCost())
        && make<DiceHandler>(Callback<const DiceHandler::Result&>(this, &ActivityLuckyRouletteScene::answered))
               ->sendDiceActivitySingleDiceData())
        roll();
}

void ActivityLuckyRouletteScene::choiceTenStep()
{
    if (!dice())
        return close();
    // The button for ten stays enabled while at least one throw is left, so fewer than ten must be
    // caught here.
    if (!areLeft(severalThrows))
        return toast("surplus_times_not_enough");
    if (Cashier::maySpend(dice()->getTenGemCost())
        && make<DiceHandler>(Callback<const DiceHandler::Result&>(this, &ActivityLuckyRouletteScene::answered))
               ->sendDiceActivityTenDiceData())
        roll();
}

// Lets the die roll for a second, or longer if the server hasn't answered by then.
void ActivityLuckyRouletteScene::roll()
{
    constexpr float shortest = 1;
    m_isThrowing = true;
    m_hasRolled = false;
    // Empty steps stand for an answer that hasn't come yet, so the last throw's result must go.
    m_result = {};
    m_board->showShip();
    flushCount();
    showDie("craps_roll_1.png");
    // The path names Die twice: showDie() gives the sprite the same tag as the place that holds
    // it.
    m_controls->getChildByPath({ Die, Die })->runAction(repeatForever(packer().getAnimate("crapsani")));
    scheduleOnce(&ActivityLuckyRouletteScene::rolled, shortest);
}

void ActivityLuckyRouletteScene::showDie(const std::string& frame)
{
    Node* place = m_controls->getChildByTag(Die);
    place->removeAllChildren();
    auto die = Sprite::createWithSpriteFrameName(frame);
    die->setScale(0.72f);
    place->addChild(die, 0, Die);
}

void ActivityLuckyRouletteScene::showPoints(int points)
{
    constexpr float time = 0.15f;
    showDie("craps_" + std::to_string(points) + ".png");
    Node* place = m_controls->getChildByTag(Die);
    // An earlier bounce may still be running, so it is stopped and the scale reset before the new
    // one, which grows to 1.5 and back within 0.3 seconds.
    place->stopAllActions();
    place->setScale(1);
    place->runAction(sequence(scaleTo(time, 1.5f), scaleTo(time, 1)));
}

void ActivityLuckyRouletteScene::answered(const DiceHandler::Result& result)
{
    m_result = result;
    if (result.steps.empty()) {
        // An answer without steps means that no throw took place. The timer must go, or it could
        // cut short the roll of a throw started soon after.
        unschedule(&ActivityLuckyRouletteScene::rolled);
        showDie("craps_1.png");
        return rest();
    }
    // If the second is already over, the move starts now; otherwise the timer will start it.
    if (m_hasRolled)
        rolled();
}

void ActivityLuckyRouletteScene::rolled()
{
    m_hasRolled = true;
    // No answer yet: the die keeps rolling, and answered() will call this again.
    if (m_result.steps.empty())
        return;
    flushCount();
    // The awards of several throws show as the move begins; that of a single throw waits for
    // arrived().
    if (m_result.steps.size() > 1)
        DiceShowAwardScene::show(m_result.awards);
    m_board->play(m_result.steps, { this, &ActivityLuckyRouletteScene::showPoints }, { this, &ActivityLuckyRouletteScene::arrived });
}

void ActivityLuckyRouletteScene::arrived()
{
    if (m_result.steps.size() == 1)
        AwardPane::showPictures(m_result.awards);
    MainRequests::tellPower(DiceActivity::type);
    rest();
}

void ActivityLuckyRouletteScene::rest()
{
    // Must be cleared before close(), which would otherwise only put the closing off again.
    m_isThrowing = false;
    if (m_closesAfterwards || !dice())
        return close();
    flush();
}

void ActivityLuckyRouletteScene::flush()
{
    m_board->setSquare(dice()->getCurrentIndex());
    setLabel(*m_controls, OnePrice, std::to_string(dice()->getSingleGemCost()));
    setLabel(*m_controls, TenPrice, std::to_string(dice()->getTenGemCost()));
    flushCount();
}

void ActivityLuckyRouletteScene::flushCount()
{
    // Tested here because the activity may disappear while a throw is under way, and rolled()
    // calls this then.
    if (!dice())
        return;
    const int limit = dice()->getLimitCnt();
    auto* throws = m_controls->getChildByTag<Label>(Throws);
    throws->setVisible(limit > 0);
    throws->setString(Global::translate("dice_thrown", dice()->getCurrentCnt(), limit));
    throws->setColor(areLeft(1) ? Global::globalGreen : Global::globalRed);
    for (int button : { One, Ten })
        m_controls->getChildByPath<MenuItem>({ Buttons, button })->setEnabled(!m_isThrowing && areLeft(1));
}

void ActivityLuckyRouletteScene::close()
{
    // During a throw this only notes the wish, and rest() carries it out, so that the player still
    // sees the move and the awards.
    m_closesAfterwards = m_isThrowing;
    if (!m_isThrowing)
        ActivityPage::close();
}

void ActivityLuckyRouletteScene::change(Object*, int code)
{
    // News during a throw is passed over, since flush() would reset the board's square in
    // mid-move; rest() catches up afterwards.
    if (m_isThrowing || isClosing() || (code != ActivityManager::eventRecords && code != LoginHandle::eventPlayerReplaced))
        return;
    if (secondsLeft() < 1)
        return close();
    flush();
}
