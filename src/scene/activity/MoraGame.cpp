/*
 * Plays rounds of the hand game until the player wins, leaves or the activity ends. A round runs
 * from offerHands through selectedGesture to the server's answer, which arrives as an event in
 * change, and then through the animation to moraEnding. There either the next round begins or the
 * prize is shown. While m_isPlaying is set, the popup can't be left by button or back key, and the
 * end of the activity does not cut the round short.
 */
#include "scene/activity/MoraGame.h"

#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/TreasurIslandHandler.h"
#include "scene/activity/TreasurIslandScene.h"

using namespace engine;

namespace {

// The values count on from Choice and must match the tags in the layout, so a new entry in the
// middle would shift all later ones.
enum Part { Choice = 1, Title, Text, Own, Opponent, Round, OwnHand, OpponentsHand, Request }; // nodes of treasureisland_mora.ccbi
constexpr int hands = 3;

} // namespace

bool MoraGame::init(const Callback<>& won)
{
    if (!PopupScreen::init("treasureisland_mora.ccbi"))
        return false;
    m_won = won;
    setText(Title, Global::translate("ti_mora"));
    setText(Text, Global::translate("ti_mora_wininfo"));
    setText(Own, Global::translate("ti_mora_i"));
    setText(Opponent, Global::translate("ti_mora_enemy"));
    offerHands();
    return true;
}

MenuItem::Handler MoraGame::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "selectedGesture", { this, &MoraGame::selectedGesture } }, { "closeMora", { this, &MoraGame::closeMora } } });
}

// Lets the player choose again after the server has refused a gesture. If the server refuses twice, the player has
// already won and the answer was lost, so the popup closes.
void MoraGame::fail()
{
    // exchange returns the old value: the first refusal sets the flag and plays on, a second one
    // without an answered round in between closes the popup.
    if (std::exchange(m_hasFailed, true))
        return close();
    playOn();
}

// Lets the player choose another gesture, or closes the popup if the activity has ended meanwhile.
void MoraGame::playOn()
{
    if (EfficientPromotionsHandler::secondsLeft(TreasurIslandManager::type) < 1)
        return close();
    offerHands();
}

void MoraGame::offerHands()
{
    // Ends the round, so the popup may be closed again.
    m_isPlaying = false;
    setText(Round, Global::translate("ti_mora_round", m_round));
    setText(Request, Global::translate(m_round == 1 ? "ti_mora_please" : "ti_mora_pleaseagain"));
    for (int hand = 1; hand <= hands; ++hand) {
        part<MenuItem>({ Choice, hand })->setEnabled(true);
        part({ Choice, hand })->setOpacity(255);
    }
}

void MoraGame::selectedGesture(Object* hand)
{
    m_gesture = static_cast<Node*>(hand)->getTag();
    m_isPlaying = true;
    for (int other = 1; other <= hands; ++other) {
        // Locks all hands, so that no second gesture is sent before the first is answered.
        part<MenuItem>({ Choice, other })->setEnabled(false);
        part({ Choice, other })->setOpacity(other == m_gesture ? 255 : 90);
    }
    make<TreasurIslandHandler>(Callback<>(this, &MoraGame::fail))->requestMora(m_gesture);
}

void MoraGame::change(Object*, int code)
{
    // The hands count only while a round is running. If the activity ends during a round, the
    // round is finished first, and playOn then checks the time left.
    if (code == TreasurIslandManager::eventHands && m_isPlaying)
        startMoraANI();
    if (code == TreasurIslandManager::eventOver && !m_isPlaying)
        close();
}

void MoraGame::startMoraANI()
{
    constexpr float time = 1.5f, tilt = 10;
    m_hasFailed = false;
    // Keeps this round's result for the animation and for moraEnding.
    m_hands = ActivityManager::find<TreasurIslandManager>()->getHands();
    setText(Request, {});
    shake(OwnHand, m_gesture, -tilt);
    shake(OpponentsHand, m_hands.opponents, tilt);
    // The hands need 0.25 + 2 × 0.5 = 1.25 seconds, so both gestures are visible for another
    // quarter of a second before the result counts.
    runAction(sequence(delay(time), call(this, &MoraGame::moraEnding)));
}

// Swings a hand as a fist, and then shows its gesture.
void MoraGame::shake(int hand, int gesture, float degrees)
{
    constexpr float beat = 0.25f;
    showHand(hand, 1);
    auto swing = sequence(easeOut(rotateTo(beat, degrees), 2), easeIn(rotateTo(beat, 0), 2));
    part({ hand })->runAction(sequence(delay(beat), repeat(swing, 2), call([this, hand, gesture](Node*) { showHand(hand, gesture); })));
}

void MoraGame::showHand(int hand, int gesture) { part<Sprite>({ hand })->setSpriteFrame("my_" + std::to_string(gesture) + ".png"); }

void MoraGame::moraEnding()
{
    if (!m_hands.isWon) {
        ++m_round;
        return playOn();
    }
    setText(Request, Global::translate("ti_award_prompt1"));
    auto leave = [this](Node*) {
        // m_isPlaying is still set during the second's wait, so nothing else closes the popup. The
        // prize and the callback are copied, so the lambda does not need the popup's members.
        closeThen([find = m_hands.find, won = m_won] {
            TreasurIslandScene::showAwards(find);
            won();
        });
    };
    runAction(sequence(delay(1), call(leave)));
}

void MoraGame::closeMora()
{
    if (m_isPlaying)
        return;
    PromptDialogLayer::ask(Global::translate("ti_mora_prompt"), "confirm", { this, &MoraGame::close });
}
