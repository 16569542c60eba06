/*
 * Sends the player's orders on the ladder and takes the answers. Each public function builds one
 * command, and its answer arrives in action, which changes the shared CrossServerChallenge first
 * and fires an event afterwards, so that listeners find the new state. A failed request has no
 * reply and changes nothing here but leads to tellFailure.
 */
#include "game/crossserver/CrossServerChallengeHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/fleet/FleetChoicer.h"
#include "game/shop/PropHandler.h"

using namespace engine;
using client::IoBuffer;

namespace {

CrossServerChallenge& ladder() { return CrossServerChallenge::instance(); }

} // namespace

// Asks for other opponents. Sends how often the player has done so today, so that he pays only once if he taps twice.
void CrossServerChallengeHandler::flushChallengerList()
{
    order(ServerPort::ladder, command(LadderRequest::RenewOpponents).number16(ladder().getFlushCount()));
}

void CrossServerChallengeHandler::addChallengeCount()
{
    // The limit rises only with the answer, so a second tap before that sends the same number
    // again.
    order(ServerPort::ladder, command(LadderRequest::BuyFight).number16(ladder().getChallengeCountLimit()));
}

void CrossServerChallengeHandler::exChangeIntegrateProp(int propSid)
{
    order(ServerPort::ladder, command(LadderRequest::Exchange).number16(propSid));
}

void CrossServerChallengeHandler::saveFleetDic(const FleetPreset& fleets)
{
    // The answer doesn't repeat the fleet, so it is kept here for takeFleet. A second call on the
    // same object before the answer would replace it.
    m_fleets = fleets;
    Command request = command(LadderRequest::SaveFleet);
    FleetChoicer::writePlaces(request, fleets);
    order(ServerPort::ladder, request);
}

void CrossServerChallengeHandler::challenge(int opponent) { order(ServerPort::ladder, command(LadderRequest::Fight).number(opponent)); }

void CrossServerChallengeHandler::getChallengeData() { access(ServerPort::ladder, command(LadderRequest::GetLadder)); }

void CrossServerChallengeHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    switch (event.actionId()) {
    case LadderRequest::RenewOpponents:
        ladder().byteReadChallengerAIArray(*reply);
        // The reply contains only the opponents, so the refresh is counted here. The next request
        // sends this count.
        ladder().setFlushCount(ladder().getFlushCount() + 1);
        return fire(CrossServerChallenge::eventOpponents);
    case LadderRequest::Exchange:
        return takeExchange(*reply);
    case LadderRequest::SaveFleet:
        return takeFleet();
    case LadderRequest::Fight:
        return showFight(*reply);
    case LadderRequest::GetLadder:
        ladder().byteRead(*reply);
        // A full state that comes by push fires eventReplaced instead, so listeners can tell an
        // answer from a push.
        return fire(CrossServerChallenge::eventLoaded);
    case LadderRequest::BuyFight:
        ladder().setChallengeCountLimit(ladder().getChallengeCountLimit() + 1);
        return fire(CrossServerChallenge::eventCounts);
    }
}

void CrossServerChallengeHandler::takeExchange(IoBuffer& reply)
{
    int prop = reply.readUnsignedShort();
    // The reply gives the new number of tokens, not the price, so it is set and not subtracted.
    ladder().setToken(reply.readInt());
    // A push may have replaced the goods since the order. Then there is nothing to count or to
    // tell, but the tokens still hold.
    if (IntegrateProp* good = ladder().getIntegrateProp(prop)) {
        ++good->bought;
        toastText(PropHandler::boughtText(prop));
    }
    fire(CrossServerChallenge::eventCounts);
}

void CrossServerChallengeHandler::takeFleet()
{
    ladder().setFleetDic(FleetChoicer::fleetsOf(m_fleets));
    toast("challenge_setting_success");
    fire(CrossServerChallenge::eventFleet);
}

// Shows the fight. The points and tokens that it has brought come by push.
void CrossServerChallengeHandler::showFight(IoBuffer& reply)
{
    // The reply has to be read in this order: awards, result, battle. The result is put into info
    // before the battle's data is read into the same dictionary.
    std::vector<AwardObj> awards = AwardObj::bytesReadAwards(&reply);
    auto info = make<Dictionary>();
    info->set("fightResult", make<Integer>(reply.readBoolean()));
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    FightManager::instance()->init(info, events, awards);
}
