/*
 * Runs the treasure island's board from the throw of a die to the event on the square reached.
 * init() asks for the state, and read() stores it in the manager and builds the page, so m_page
 * and m_board are null before the first reply. A throw goes from useCraps() to the server, comes
 * back as eventMove, plays in startGridANI() and ends with inAdventure() and endThrow(). While
 * m_isThrowing is set, closing and fresh numbers have to wait. m_isOutdated makes endThrow() ask
 * for the board again.
 */
#include "scene/activity/TreasurIslandScene.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "decor/ScaleMenuItemSprite.h"
#include "dialogs/AwardPane.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/TreasurIslandHandler.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/activity/GoldDiceChooser.h"
#include "scene/activity/IslandBoard.h"
#include "scene/activity/MoraGame.h"
#include "scene/activity/TIMarket.h"
#include "scene/activity/TreasurIsland_Rank.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<TreasurIslandScene> treasurIslandScene("TreasurIslandScene");

enum Part { Lagoon = 1, Wishes, Buttons, Dice, GoldDice, Round, Rank }; // nodes of treasureisland.ccbi
enum WishesPart { WishesText = 1 };
// The first two are the tags of the dice among the buttons, and the last is the highest tag:
// setButtonsEnabled() goes through 1 to 5.
constexpr int die = 1, goldDie = 2, buttons = 5;

TreasurIslandManager* island() { return ActivityManager::find<TreasurIslandManager>(); }

} // namespace

bool TreasurIslandScene::init()
{
    if (!island() || !ActivityPage::init("treasureisland", "promotion_island.png"))
        return false;
    countDown(TreasurIslandManager::type);
    askForBoard();
    return true;
}

void TreasurIslandScene::askForBoard() { ask(command(ActivityRequest::GetTreasureIsland), ActivityRequest::GetTreasureIsland); }

void TreasurIslandScene::read(client::IoBuffer& reply, int)
{
    if (!island())
        return close();
    // The reply goes into the manager even while the board is playing. Only the rebuilding waits,
    // since a new page would cut the animation off.
    island()->bytesInitRead(&reply);
    if (m_board && m_board->isPlaying())
        m_isOutdated = true; // the board first shows what the running throw brings, and then the new state
    else
        initScene();
}

MenuItem::Handler TreasurIslandScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    auto rules = [](Object*) { createDescribeInfo("ti_info1_text", "bigshipwar_info1_tittle"); };
    return handlerNamed(name,
        { { "useCraps_Normal", { this, &TreasurIslandScene::useCraps_Normal } },
            { "useCraps_Gold", { this, &TreasurIslandScene::useCraps_Gold } },
            { "showRanking", [](Object*) { createNode<TreasurIsland_Rank>()->slideIn(); } },
            { "gotoPay", [](Object*) { openScreen("RechargeBorder"); } }, { "showInfo", rules } },
        ActivityPage::onResolveCCBCCMenuItemSelector(name));
}

// Shows the board, also in place of an older one.
void TreasurIslandScene::initScene()
{
    // A later reply, as after a new login, builds the whole page again. Without the removal the
    // old one would stay underneath.
    if (m_page)
        m_page->removeFromParent();
    m_page = LayoutReader::read("treasureisland.ccbi", this).root;
    m_board = IslandBoard::create(island()->getCurGridIndex());
    m_page->getChildByTag(Lagoon)->addChild(m_board);
    addChild(m_page);
    for (int button : { die, goldDie })
        m_page->getChildByPath<ScaleMenuItemSprite>({ Buttons, button })->setScaleValue(0.9f);
    flushState();
}

void TreasurIslandScene::flushState()
{
    if (!island())
        return;
    const TreasurIslandManager& state = *island();
    setText(Global::translate("treasureisland_paynum", state.getPayS(), state.getCostS()) + "\n" + Global::translate("accumulationRecharge")
        + formatText(": %d   ", state.getPayNum()) + Global::translate("accumulationConsumption") + formatText(": %d", state.getCostNum()));
    // Measured after setText(), as the text decides how much room is left. With 600 of room and a
    // page 500 high, the page is put at 10 + 50 = 60.
    const Size room = roomBelowText();
    const Size size = m_page->getContentSize();
    m_page->setPosition((getContentSize().width - size.width) / 2, 10 + (room.height - size.height) / 2);

    setLabel(*m_page, Dice, "x" + std::to_string(state.getCraps()));
    setLabel(*m_page, GoldDice, "x" + std::to_string(state.getGlodCraps()));
    setLabel(*m_page, Round, Global::translate("treasureisland_curcount", state.getCurCount()));
    // A ranking of 0 means that the player has no place in it.
    setLabel(*m_page, Rank,
        state.getRanking() ? Global::translate("alliance_info_rank", state.getRanking()) : Global::translate("treasureisland_rankout"));
    m_page->getChildByTag(Wishes)->setVisible(state.getWishesTimes() > 0);
    setLabel(*m_page, { Wishes, WishesText }, Global::translate("treasureisland_wishestimes", state.getWishesTimes()));
}

void TreasurIslandScene::setButtonsEnabled(bool enabled)
{
    for (int button = 1; button <= buttons; ++button)
        m_page->getChildByPath<MenuItem>({ Buttons, button })->setEnabled(enabled);
}

void TreasurIslandScene::setDiceVisible(bool visible)
{
    for (Node* part : { m_page->getChildByPath({ Buttons, die }), m_page->getChildByPath({ Buttons, goldDie }), m_page->getChildByTag(Dice),
             m_page->getChildByTag(GoldDice) })
        part->setVisible(visible);
}

void TreasurIslandScene::close()
{
    // Assigned on each call, not just set: when endThrow() calls close() again, m_isThrowing is
    // already false, so the wish to close is cleared and the page really closes.
    m_closesAfterwards = m_isThrowing;
    if (!m_isThrowing)
        ActivityPage::close();
}

void TreasurIslandScene::useCraps_Normal()
{
    const TreasurIslandManager& state = *island();
    if (state.getCraps() > 0)
        return useCraps(0);
    // What is still to be paid until the next die: with a step of 100 and 250 paid, 100 - 50 = 50.
    // Exactly 200 paid gives a full step of 100. A step of 0 would divide by zero, so it yields 0.
    const int missing = state.getPayS() > 0 ? state.getPayS() - state.getPayNum() % state.getPayS() : 0;
    PromptDialogLayer::ask(Global::translate("ti_usecraps_prompt1", missing), "buy", [](Object*) { openScreen("RechargeBorder"); });
}

void TreasurIslandScene::useCraps_Gold()
{
    if (island()->getGlodCraps() < 1)
        return showDialog("ti_usecraps_prompt2");
    // The chooser passes the chosen points to useCraps(), where they also tell a gold die from a
    // normal one.
    GoldDiceChooser::create({ this, &TreasurIslandScene::useCraps })->show();
}

// Throws a gold die with these points, or a normal die for 0. The number of dice falls only when the server has answered.
void TreasurIslandScene::useCraps(int points)
{
    // The buttons are disabled only when the swimmer starts to move, so a second tap can come
    // while the server's answer is awaited.
    if (m_isThrowing)
        return toast("ti_usecraps_prompt");
    m_isThrowing = true;
    // Remembered here because the move arrives later as an event, and startGridANI() needs to know
    // which die to show.
    m_isGoldDie = points > 0;
    make<TreasurIslandHandler>(Callback<>(this, &TreasurIslandScene::endThrow))->useGoldCraps(points);
}

void TreasurIslandScene::change(Object*, int code)
{
    switch (code) {
    case TreasurIslandManager::eventMove:
        return startGridANI();
    case TreasurIslandManager::eventDice:
    case TreasurIslandManager::eventRanking:
        // During a throw the new numbers would give away the result before the board has shown it.
        // inAdventure() writes them afterwards.
        if (m_page && !m_isThrowing)
            flushState();
        return;
    case TreasurIslandManager::eventOver:
        return endScreen(*this);
    case LoginHandle::eventPlayerReplaced:
        // Must be set before endThrow(), which asks for the board only if it is. If the board is
        // playing, the end of the animation gets there by way of inAdventure().
        m_isOutdated = true;
        if (!m_board || !m_board->isPlaying())
            endThrow();
        return;
    }
}

void TreasurIslandScene::startGridANI()
{
    if (!m_board || m_board->isPlaying())
        return;
    // Set again, because a login between the tap and the move has already run endThrow() and
    // cleared it.
    m_isThrowing = true;
    setButtonsEnabled(false);
    setDiceVisible(false);
    // The dice and their counts stay hidden just as long as the board shows the rolling die.
    runAction(sequence(delay(IslandBoard::rollTime), call([this](Node*) { setDiceVisible(true); })));
    // The move and the offers are copied into the callback, so that a login during the animation
    // can't change what it brings.
    const TreasurIslandManager::Move move = island()->getMove();
    m_board->play(move, m_isGoldDie, [this, move, offers = island()->getMarketItemArray()] {
        if (island())
            island()->setMarketItemArray(offers); // a new login on the way has dropped them
        inAdventure(move);
    });
}

void TreasurIslandScene::endThrow()
{
    // Cleared before the call of close(), which would otherwise put the closing off once more.
    m_isThrowing = false;
    if (m_page)
        setButtonsEnabled(true);
    if (m_closesAfterwards)
        return close();
    // Reads the flag and clears it in one step, so one change leads to one request. The flag stays
    // set if the page closes above.
    if (!std::exchange(m_isOutdated, false))
        return;
    if (island())
        askForBoard();
    else
        close();
}

void TreasurIslandScene::inAdventure(const TreasurIslandManager::Move& move)
{
    // The activity may end while the swimmer is on the way. The hand game and the market open only
    // if there is still time.
    const bool isOn = island() && EfficientPromotionsHandler::secondsLeft(TreasurIslandManager::type) > 0;
    // After a login the board is about to be asked for again, so the labels wait for that reply.
    if (!m_isOutdated)
        flushState();
    switch (move.adventure) {
    case TreasurIslandManager::GoldDie:
        AwardPane::showPictures(std::vector<std::string> { "treasureisland_glodcraps", "1", "glodcraps.png" });
        break;
    case TreasurIslandManager::HandGame:
        if (isOn)
            MoraGame::create({ this, &TreasurIslandScene::flushState })->show();
        break;
    case TreasurIslandManager::Wish:
        toast("ti_inadventure_prompt7", move.wishes);
        break;
    case TreasurIslandManager::Tunnel:
        // The direction picks the text and the distance fills it: from 10 to 14 gives the first
        // text with 4, from 10 to 7 the second with 3.
        toast(move.end > move.reached ? "ti_inadventure_prompt8_1" : "ti_inadventure_prompt8_2", std::abs(move.end - move.reached));
        break;
    case TreasurIslandManager::Market:
        if (isOn && !island()->getMarketItemArray().empty())
            createNode<TIMarket>()->slideIn();
        break;
    default:
        showAwards(move.find);
    }
    // Comes after the find or the adventure has been shown, since it may close the page or ask for
    // a new board. Each case above ends here.
    endThrow();
}

void TreasurIslandScene::showAwards(const TreasurIslandManager::Find& find)
{
    AwardPane::showPictures(find.awards);
    if (find.wishes > 0)
        toast("ti_award_prompt2", find.wishes);
}
