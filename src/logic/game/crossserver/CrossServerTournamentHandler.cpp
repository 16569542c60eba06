/*
 * Sends the player's tournament orders and applies the server's answers to his
 * CrossServerTournament. The sending methods return at once; action gets the answers later, tells
 * them apart by action id, changes the tournament and then informs the listeners. The fleets to be
 * saved wait in the handler meanwhile.
 */
#include "game/crossserver/CrossServerTournamentHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/fleet/FleetChoicer.h"

using namespace engine;
using client::IoBuffer;

void CrossServerTournamentHandler::saveFleets(const FleetPreset& attack, const FleetPreset& defence)
{
    // The answer brings back just a number, so action takes the fleets from these fields. A second
    // call before the answer replaces them.
    m_attack = attack;
    m_defence = defence;
    Command request = command(TournamentRequest::SaveFleets);
    // The defence is written before the attack, the reverse of the parameters.
    FleetChoicer::writePlacesLast(request, defence);
    FleetChoicer::writePlacesLast(request, attack);
    order(ServerPort::tournament, request);
}

void CrossServerTournamentHandler::bet(int challengerId, int gems)
{
    order(ServerPort::tournament, command(TournamentRequest::Bet).number(challengerId).number(gems));
}

void CrossServerTournamentHandler::claimReward(bool isForRank)
{
    order(ServerPort::tournament, command(TournamentRequest::ClaimReward).byte(isForRank));
}

void CrossServerTournamentHandler::setPreliminariesIconVisible(bool isVisible)
{
    // The flag changes here even without a connection; then the server isn't told.
    CrossServerTournament::instance().setPreliminariesIconVisible(isVisible);
    if (!Global::isConnected())
        return;
    askQuietly(ServerPort::tournament, command(TournamentRequest::MarkReports).byte(isVisible));
}

void CrossServerTournamentHandler::action(client::ActionEvent& event)
{
    // Comes before the check of the reply, so that a failed mark isn't shown to the player.
    if (event.actionId() == TournamentRequest::MarkReports)
        return;
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    if (!Global::player)
        return;
    CrossServerTournament& tournament = CrossServerTournament::instance();
    switch (event.actionId()) {
    case TournamentRequest::SaveFleets: {
        // Must be asked before the new fleets are taken over, to tell an enrolment from a change.
        bool isNew = !tournament.hasAttackFleet();
        tournament.takeFleetSetting(reply->readInt(), m_attack, m_defence);
        return Global::globalListenerList->changeI(nullptr, eventFleets, isNew);
    }
    case TournamentRequest::Bet:
        tournament.readBets(*reply);
        return fire(eventBets);
    case TournamentRequest::ClaimReward: {
        // The reward's kind comes from the answer: 1 marks the place's reward as claimed, another
        // value that of the bets.
        int type = reply->readUnsignedByte();
        tournament.setRewardClaimed(type == 1);
        return Global::globalListenerList->changeI(nullptr, eventRewardClaimed, type);
    }
    }
}
