/*
 * Sends the requests about the great channel and carries their answers into the player's
 * GreatChannelManager or into a replay. Each request writes a command byte and its arguments, and
 * action() uses the action id to choose the reader for the reply. What an answer doesn't repeat,
 * such as the fleets sent or the ranking page asked for, waits in the members meanwhile, so one
 * object should carry one request at a time. Changes go into the manager first and are announced
 * afterwards, so that listeners find the new state.
 */
#include "game/channel/GreatChannelHandler.h"

#include "common/FightKind.h"
#include "common/ServerPort.h"
#include "game/battle/FightManager.h"
#include "game/campaign/CampaignHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/MultFleetChoicer.h"
#include "scene/AwardPane.h"

using namespace engine;
using client::IoBuffer;

namespace {

// Differs from the action id Fight, which is 8001; the other requests here send their action id as
// the command, too.
constexpr int fightCommand = 36;

GreatChannelManager& channel() { return GreatChannelManager::instance(); }

// Reads a battle, and then how many fleets each side has.
void readBattle(IoBuffer& buffer, Dictionary& info, FightManager::Events& events)
{
    FightManager::bytesReadTotalCommonBattleData(&buffer, info, events);
    // The order of the names is the order of the two bytes in the reply.
    for (const char* side : { "attackFleetNum", "defenceFleetNum" })
        info.set(side, make<Integer>(buffer.readUnsignedByte()));
}

} // namespace

void GreatChannelHandler::chooseDegree(int degree)
{
    IoBuffer payload = command(Degree);
    payload.writeByte(degree);
    order(ServerPort::channel, payload, Degree);
}

void GreatChannelHandler::attack(int point, const MultFleetChoicer& fleets)
{
    // A copy, since the answer comes later and the caller's fleets may have changed by then.
    // takeFight saves it.
    m_fleets = std::make_shared<MultFleetChoicer>(fleets);
    IoBuffer payload = command(fightCommand);
    fleets.writeGroups(payload);
    payload.writeShort(point);
    order(ServerPort::fleet, payload, Fight);
}

void GreatChannelHandler::getAward(int point)
{
    IoBuffer payload = command(Chest);
    payload.writeShort(point);
    order(ServerPort::player, payload, Chest);
}

void GreatChannelHandler::drawAward() { order(ServerPort::channel, command(ClaimRankAward), ClaimRankAward); }

void GreatChannelHandler::getRankData(int degree)
{
    // Remembered because the page is handed to bytesReadRank along with the answer.
    m_page = channel().getNextPage(degree);
    askForRanking(degree);
}

void GreatChannelHandler::renewRankData(int degree)
{
    m_page = 1;
    // Only a note for now: the old ranking goes when the new page has come, so a refused request
    // leaves it as it was.
    m_isAnew = true;
    askForRanking(degree);
}

void GreatChannelHandler::askForRanking(int degree)
{
    IoBuffer payload = command(RankPage);
    payload.writeByte(m_page);
    payload.writeByte(degree);
    access(ServerPort::ranking, payload, RankPage);
}

void GreatChannelHandler::getRankTopData(int degree)
{
    IoBuffer payload = command(TopList);
    // Stands where askForRanking writes the page.
    payload.writeByte(0);
    payload.writeByte(degree);
    access(ServerPort::ranking, payload, TopList);
}

void GreatChannelHandler::backFight(int point)
{
    IoBuffer payload = command(Replay);
    payload.writeShort(point);
    access(ServerPort::fleet, payload, Replay);
}

void GreatChannelHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    // The player can be gone by the time an answer comes, and the manager belongs to him. Failures
    // are told even then.
    if (!Global::player)
        return;
    switch (event.actionId()) {
    case Degree:
        channel().bytesRead(*reply);
        fire(GreatChannelManager::eventPeriod);
        return fire(CampaignHandler::eventModes);
    case ClaimRankAward:
        return takeRankAward(*reply);
    case RankPage:
        // Must come before the page is read, or the new entries would be thrown away with the old
        // ones.
        if (m_isAnew)
            channel().clearRankData();
        channel().bytesReadRank(*reply, m_page);
        return fire(GreatChannelManager::eventRanking);
    case TopList:
        channel().bytesReadRankTop(*reply);
        return fire(GreatChannelManager::eventTopList);
    case Replay: {
        auto info = make<Dictionary>();
        FightManager::Events events;
        readBattle(*reply, *info, events);
        // Marks the battle as a replay; it is started without awards or conditions.
        info->set("fightType", make<Integer>(BattleKind::GreatChannelReplay));
        return FightManager::instance()->init(info, events);
    }
    case Chest:
        return takeChest(*reply);
    case Fight:
        return takeFight(*reply);
    }
}

// Shows the battle. The stars count at once, since the period can be over when the replay ends.
void GreatChannelHandler::takeFight(IoBuffer& reply) const
{
    // Reached only when the server has accepted the fight, so refused fleets aren't saved.
    m_fleets->saveDic();
    int point = reply.readUnsignedShort();
    int stars = reply.readUnsignedByte();
    auto info = make<Dictionary>();
    FightManager::Events events;
    readBattle(reply, *info, events);
    FightReplay::Conditions conditions;
    if (stars > 0) {
        // Conditions and the next point's sid are in the reply only after a win, and have to be
        // read before the number at its end.
        conditions = channel().bytesReadGreatFightDesc(reply, point);
        int next = reply.readUnsignedShort();
        // Only a closed point is opened. One whose chest is ready, state 2, keeps its state when
        // an earlier point is won again.
        if (GreatPointInfo* opened = channel().getPointInfo(next); opened && next != point && opened->state == GreatPointInfo::Closed)
            opened->state = GreatPointInfo::Open;
        channel().changeStar(point, stars);
        info->set("battleStarRank", make<Integer>(stars));
    }
    // The last number is read after a lost fight, too, and shown as an award of MorePoints.
    FightManager::instance()->init(info, events, { { AwardObj::MorePoints, reply.readInt() } }, conditions);
    fire(GreatChannelManager::eventPoints);
    fire(CampaignHandler::eventModes);
}

void GreatChannelHandler::takeChest(IoBuffer& reply) const
{
    int point = reply.readUnsignedShort();
    int state = reply.readUnsignedByte();
    // For an unknown point the rest of the reply stays unread, but the toast and both events still
    // follow.
    if (GreatPointInfo* info = channel().getPointInfo(point)) {
        info->state = state;
        // Each entry takes 3 bytes, two for the task's sid and one for its state; limitCount gets
        // that size along with the announced number.
        for (int i = reply.limitCount(reply.readUnsignedByte(), 3); i > 0; --i) {
            int task = reply.readUnsignedShort();
            info->awardState[task] = reply.readUnsignedByte();
        }
    }
    queueToast("great_receive_success");
    fire(GreatChannelManager::eventPoints);
    fire(CampaignHandler::eventModes);
}

void GreatChannelHandler::takeRankAward(IoBuffer& reply) const
{
    AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
    // From here on isRankAwardTaken() holds if the player had a rank in the period before.
    channel().setAwardState(false);
    fire(GreatChannelManager::eventRanking);
    fire(CampaignHandler::eventModes);
}
