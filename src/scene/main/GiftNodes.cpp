/*
 * Two countdown buttons that stay when the time is up: their end replaces the one of the base
 * class and writes a caption in bold where the time was, instead of hiding the button.
 */
#include "scene/main/GiftNodes.h"

#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "game/core/Global.h"
#include "game/main/OnlineRewardHandler.h"
#include "game/main/ReinforcementsHandler.h"
#include "sample/role/Player.h"

using namespace engine;

int OnLineRewardsNode::getEndTime() const { return Global::player->getPlayerGetRewardsTime(); }

bool OnLineRewardsNode::isConcernedBy(int event) const { return event == OnlineRewardHandler::eventTaken; }

void OnLineRewardsNode::onTimer()
{
    Node* gift = getRoot()->getChildByPath({ menuTag, itemTag });
    // A new countdown can begin while the gift still swings. The swing may be stopped at any
    // angle, so the rotation is set back as well.
    if (gift && getSecondsLeft() >= 1) { // the next gift is on its way
        gift->stopAllActions();
        gift->setRotation(0);
    }
    CountdownNode::onTimer();
}

void OnLineRewardsNode::end()
{
    setCountdown(Global::translate("get"), true);
    shake();
}

void OnLineRewardsNode::shake()
{
    Node* gift = getRoot()->getChildByPath({ menuTag, itemTag });
    // end runs again when show is called after the time is up; a swing in progress then goes on
    // undisturbed.
    if (!gift || gift->getRunningActionCount())
        return;
    std::vector<ActionRef> swings;
    // The angles are absolute, so the last one sets the gift upright. A round takes 0.69 seconds,
    // then the gift rests for one.
    for (auto [duration, degrees] :
        { std::pair(0.15f, -13.f), { 0.15f, 15.f }, { 0.12f, -10.f }, { 0.12f, 12.f }, { 0.07f, -5.f }, { 0.07f, 7.f }, { 0.01f, 0.f } })
        swings.push_back(rotateTo(duration, degrees));
    swings.push_back(delay(1));
    gift->runAction(repeatForever(sequence(std::move(swings))));
}

int ReinforcementsNode::getEndTime() const { return Global::player->getReinforcementsTime(); }
// The base class offers the button only while time is left, which would hide it just when the gift
// is ready.
bool ReinforcementsNode::isOffered() const { return Global::player->getIsReinforcements(); }
void ReinforcementsNode::end() { setCountdown(Global::translate("get"), true); }

bool ReinforcementsNode::isConcernedBy(int event) const
{
    return event == ReinforcementsHandler::eventAnswered || event == ReinforcementsHandler::eventNoMore;
}
