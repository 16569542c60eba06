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
    IoBuffer payload = command(LadderRequest::RenewOpponents);
    payload.writeShort(ladder().getFlushCount());
    order(ServerPort::ladder, payload, LadderRequest::RenewOpponents);
}

void CrossServerChallengeHandler::addChallengeCount()
{
    IoBuffer payload = command(LadderRequest::BuyFight);
    payload.writeShort(ladder().getChallengeCountLimit());
    order(ServerPort::ladder, payload, LadderRequest::BuyFight);
}

void CrossServerChallengeHandler::exChangeIntegrateProp(int propSid)
{
    IoBuffer payload = command(LadderRequest::Exchange);
    payload.writeShort(propSid);
    order(ServerPort::ladder, payload, LadderRequest::Exchange);
}

void CrossServerChallengeHandler::saveFleetDic(const FleetPreset& fleets)
{
    m_fleets = fleets;
    IoBuffer payload = command(LadderRequest::SaveFleet);
    FleetChoicer::writePlaces(payload, fleets);
    order(ServerPort::ladder, payload, LadderRequest::SaveFleet);
}

void CrossServerChallengeHandler::challenge(int opponent)
{
    IoBuffer payload = command(LadderRequest::Fight);
    payload.writeInt(opponent);
    order(ServerPort::ladder, payload, LadderRequest::Fight);
}

void CrossServerChallengeHandler::getChallengeData()
{
    access(ServerPort::ladder, command(LadderRequest::GetLadder), LadderRequest::GetLadder);
}

void CrossServerChallengeHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    switch (event.actionId()) {
    case LadderRequest::RenewOpponents:
        ladder().byteReadChallengerAIArray(*reply);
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
        return fire(CrossServerChallenge::eventLoaded);
    case LadderRequest::BuyFight:
        ladder().setChallengeCountLimit(ladder().getChallengeCountLimit() + 1);
        return fire(CrossServerChallenge::eventCounts);
    }
}

void CrossServerChallengeHandler::takeExchange(IoBuffer& reply)
{
    int prop = reply.readUnsignedShort();
    ladder().setToken(reply.readInt());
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
    std::vector<AwardObj> awards = AwardObj::bytesReadAwards(&reply);
    auto info = make<Dictionary>();
    info->set("fightResult", make<Integer>(reply.readBoolean()));
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    FightManager::instance()->init(info, events, awards);
}
