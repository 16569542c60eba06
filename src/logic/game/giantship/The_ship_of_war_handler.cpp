/*
 * Sends questions with access and changes with order, and receives the answers to both in action.
 * There the action id decides how the reply is read into the one shared The_ship_of_war_player,
 * and an event then tells the screens what changed. Replies are read front to back, so the order
 * of the reads is part of the protocol. The result of a challenge is kept here until the server
 * has confirmed it.
 */
#include "game/giantship/The_ship_of_war_handler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

The_ship_of_war_player& player() { return The_ship_of_war_player::instance(); }

// One boolean for each thing, in the order of Choice; the start and the report of a challenge
// share this form.
void write(IoBuffer& payload, const The_ship_of_war_skill::Choice& props)
{
    for (bool isChosen : props)
        payload.writeBoolean(isChosen);
}

void takeAward(IoBuffer& reply)
{
    const int limit = reply.readInt();
    auto& awards = player().getKillAwards();
    // An unknown limit marks nothing, but the awards that follow in the reply are still shown.
    auto award = std::ranges::find(awards, limit, [](const auto& one) { return one->getLimitNum(); });
    if (award != awards.end())
        (*award)->setIsHaveGet(true);
    // The mark changes the award's place in the list, so sorting comes after it.
    player().sortKillAwards();
    AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
}

} // namespace

void The_ship_of_war_handler::ask(int command) { access(ServerPort::activity, ::command(command)); }

void The_ship_of_war_handler::UpdateChallengeTimes()
{
    // The flag is never reset, so a later refresh through this same handler also opens the screen.
    m_opensScreen = true;
    refresh();
}

void The_ship_of_war_handler::refresh()
{
    ask(ActivityRequest::GetGiantShip);
    // The rewards are asked for through a second handler, which leaves this one with a single
    // question.
    make<The_ship_of_war_handler>()->getKillAwardData();
}

void The_ship_of_war_handler::getKillAwardData() { ask(ActivityRequest::GetShipRewards); }
void The_ship_of_war_handler::getRankData() { ask(ActivityRequest::GetShipRanking); }

void The_ship_of_war_handler::beginGameHandler()
{
    Command request = command(ActivityRequest::BeginShipChallenge);
    write(request, The_ship_of_war_skill::instance().chosen);
    order(ServerPort::activity, request);
}

void The_ship_of_war_handler::upChallengeData(const The_ship_of_war_data& challenge)
{
    // Keeps a copy, because takeReport needs the ship's level and damage when the reply comes, and
    // the reply doesn't contain them.
    m_challenge = challenge;
    Command request = command(ActivityRequest::EndShipChallenge);
    request.writeLongLong(challenge.getOnceChallengeDamage());
    write(request, challenge.getProps());
    request.number(challenge.getClickTimes()).number(challenge.getDoubleClickTimes());
    request.number(challenge.getOnceKillBossNum()).number(challenge.getBossNowDamage());
    order(ServerPort::activity, request);
}

void The_ship_of_war_handler::upAttribute(int attribute)
{
    order(ServerPort::activity, command(ActivityRequest::RaiseGiantShip).number(attribute));
}

void The_ship_of_war_handler::getKillAward(int limit)
{
    order(ServerPort::activity, command(ActivityRequest::ClaimShipReward).number(limit));
}

void The_ship_of_war_handler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply) {
        // Only the three questions can fail silently, and only with this message; a failed order
        // is always told. Listeners get eventRefused in each case.
        const bool isQuestion = event.actionId() == ActivityRequest::GetGiantShip || event.actionId() == ActivityRequest::GetShipRewards
            || event.actionId() == ActivityRequest::GetShipRanking;
        if (!isQuestion || event.errorMessage() != "Promotions_End") // no message: the screen closes together with the activity
            tellFailure(event);
        return fire(The_ship_of_war_player::eventRefused);
    }
    int news = The_ship_of_war_player::eventChanged;
    switch (event.actionId()) {
    case ActivityRequest::GetGiantShip:
        player().bytesRead(*reply);
        // Opens the screen only if UpdateChallengeTimes asked and the asker is still there. The
        // player's record has been read by then, so the screen finds new values.
        if (m_opensScreen && m_asker.isThere())
            Global::globalListenerList->changeO(nullptr, The_ship_of_activity::eventChallenges, nullptr);
        break;
    case ActivityRequest::BeginShipChallenge:
        // The server's ship and levels replace the local ones before eventBegun is fired, so a
        // challenge built on that event starts from them.
        player().readBoss(*reply);
        player().readLevels(*reply);
        news = The_ship_of_war_player::eventBegun;
        break;
    case ActivityRequest::EndShipChallenge:
        takeReport(*reply);
        break;
    case ActivityRequest::RaiseGiantShip:
        player().setGold(reply->readInt());
        player().readLevels(*reply);
        break;
    case ActivityRequest::GetShipRewards:
        player().readKillAwards(*reply);
        break;
    case ActivityRequest::ClaimShipReward:
        takeAward(*reply);
        break;
    case ActivityRequest::GetShipRanking:
        player().readRanking(*reply);
        news = The_ship_of_war_player::eventRanking;
        break;
    default:
        // An unknown action changes nothing, so no event is fired.
        return;
    }
    fire(news);
}

void The_ship_of_war_handler::takeReport(IoBuffer& reply) const
{
    // Gold and clearance come from the server, level and damage from the kept challenge.
    // m_challenge is set here, since only upChallengeData sends the order that leads to this
    // reply.
    player().setGold(reply.readInt());
    player().readClearance(reply);
    player().setBoss(m_challenge->getBossLv(), m_challenge->getBossNowDamage());
    // The reply carries no number of challenges, so the one just played is subtracted locally.
    player().spendChallenge();
}
