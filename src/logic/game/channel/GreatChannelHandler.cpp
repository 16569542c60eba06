/*
 * Sends the player's requests about the great channel and applies the answers. The public methods
 * send one request and return at once; action later picks the answer by its action number, lets
 * GreatChannelManager read it, and fires events so that views can follow. Battles go on to
 * FightManager. The page asked for and the wish to start anew are kept in the handler until the
 * answer comes, so a handler should have only one ranking request open at a time.
 */
#include "game/channel/GreatChannelHandler.h"

#include "common/FightKind.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/battle/FightManager.h"
#include "game/campaign/CampaignHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/MultFleetChoicer.h"

using namespace engine;
using client::IoBuffer;

namespace {

// attack gives this number to order, and action recognises the fight's answer by it, so both must
// use the same one. The other cases go by the request's own constant.
constexpr int actionFight = 8001;

GreatChannelManager& channel() { return GreatChannelManager::instance(); }

// Reads a battle, and then how many fleets each side has.
void readBattle(IoBuffer& buffer, Dictionary& info, FightManager::Events& events)
{
    FightManager::bytesReadTotalCommonBattleData(&buffer, info, events);
    for (const char* side : { "attackFleetNum", "defenceFleetNum" })
        info.set(side, make<Integer>(buffer.readUnsignedByte()));
}

} // namespace

void GreatChannelHandler::chooseDegree(int degree) { order(ServerPort::channel, command(ChannelRequest::ChooseDegree).byte(degree)); }

void GreatChannelHandler::attack(int point, const MultFleetChoicer& fleets)
{
    fleets.saveDic(); // also if the server refuses the fight, as at a closed fort, the player needn't make them up again
    Command request = command(FleetRequest::FightChannel);
    fleets.writeGroups(request);
    order(ServerPort::fleet, request.number16(point), actionFight);
}

void GreatChannelHandler::getAward(int point) { order(ServerPort::player, command(PlayerRequest::OpenChannelChest).number16(point)); }

void GreatChannelHandler::drawAward() { order(ServerPort::channel, command(ChannelRequest::ClaimRankAward)); }

void GreatChannelHandler::getRankData(int degree)
{
    // The page is remembered because the manager compares it with the page it expects when the
    // answer arrives. With two pages known, this asks for page 3.
    m_page = channel().getNextPage(degree);
    askForRanking(degree);
}

void GreatChannelHandler::renewRankData(int degree)
{
    m_page = 1;
    // The known pages stay until the answer is there, so a failed request doesn't empty the
    // ranking.
    m_isAnew = true;
    askForRanking(degree);
}

void GreatChannelHandler::askForRanking(int degree)
{
    access(ServerPort::ranking, command(RankingRequest::GetChannel).byte(m_page).byte(degree));
}

void GreatChannelHandler::getRankTopData(int degree)
{
    access(ServerPort::ranking, command(RankingRequest::GetChannelRecords).byte(0).byte(degree));
}

void GreatChannelHandler::backFight(int point) { access(ServerPort::fleet, command(FleetRequest::ReplayChannel).number16(point)); }

void GreatChannelHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    // The manager is reached through the player, who can be gone by the time the answer arrives.
    if (!Global::player)
        return;
    switch (event.actionId()) {
    case ChannelRequest::ChooseDegree:
        channel().bytesRead(*reply);
        fire(GreatChannelManager::eventPeriod);
        return fire(CampaignHandler::eventModes);
    case ChannelRequest::ClaimRankAward:
        return takeRankAward(*reply);
    case RankingRequest::GetChannel:
        // This must come before the reading: with two pages known the manager expects page 3 and
        // would ignore page 1. It drops the rankings and top lists of all degrees.
        if (m_isAnew)
            channel().clearRankData();
        channel().bytesReadRank(*reply, m_page);
        return fire(GreatChannelManager::eventRanking);
    case RankingRequest::GetChannelRecords:
        channel().bytesReadRankTop(*reply);
        return fire(GreatChannelManager::eventTopList);
    case FleetRequest::ReplayChannel: {
        auto info = make<Dictionary>();
        FightManager::Events events;
        readBattle(*reply, *info, events);
        info->set("fightType", make<Integer>(BattleKind::GreatChannelReplay));
        // A replay changes nothing in the manager, so it can be dropped here. takeFight has no
        // such test, because its result must be recorded.
        if (m_asker.isThere())
            FightManager::instance()->init(info, events);
        return;
    }
    case PlayerRequest::OpenChannelChest:
        return takeChest(*reply);
    case actionFight:
        return takeFight(*reply);
    }
}

// Shows the battle. The stars count at once, since the period can be over when the replay ends.
void GreatChannelHandler::takeFight(IoBuffer& reply) const
{
    int point = reply.readUnsignedShort();
    int stars = reply.readUnsignedByte();
    auto info = make<Dictionary>();
    FightManager::Events events;
    readBattle(reply, *info, events);
    FightReplay::Conditions conditions;
    // Only a won fight carries the conditions and the next point. Reading them after a defeat
    // would use up the bytes of the score, which ends the answer in both cases.
    if (stars > 0) {
        conditions = channel().bytesReadGreatFightDesc(reply, point);
        int next = reply.readUnsignedShort();
        // Only a closed point is opened, so one whose chest is ready or claimed keeps its state.
        // The point just fought at is left out, as its state has just been read.
        if (GreatPointInfo* opened = channel().getPointInfo(next); opened && next != point && opened->state == GreatPointInfo::Closed)
            opened->state = GreatPointInfo::Open;
        // The point keeps its best result, while the battle shows this one: after 2 stars at a
        // point with 3, the point still has 3 and battleStarRank is 2.
        channel().changeStar(point, stars);
        info->set("battleStarRank", make<Integer>(stars));
    }
    FightManager::instance()->init(info, events, { { AwardObj::MorePoints, reply.readInt() } }, conditions);
    fire(GreatChannelManager::eventPoints);
    fire(CampaignHandler::eventModes);
}

void GreatChannelHandler::takeChest(IoBuffer& reply) const
{
    int point = reply.readUnsignedShort();
    int state = reply.readUnsignedByte();
    // For an unknown point the task states stay unread, which does no harm because nothing is read
    // after them.
    if (GreatPointInfo* info = channel().getPointInfo(point)) {
        info->state = state;
        info->bytesReadTasks(reply);
    }
    queueToast("great_receive_success");
    fire(GreatChannelManager::eventPoints);
    fire(CampaignHandler::eventModes);
}

void GreatChannelHandler::takeRankAward(IoBuffer& reply) const
{
    AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
    // Together with a rank above 0 this also makes isRankAwardTaken true, so it has to happen
    // before the events.
    channel().setAwardState(false);
    fire(GreatChannelManager::eventRanking);
    fire(CampaignHandler::eventModes);
}
