/*
 * Keeps the state of the bidding war: stage, islands, reports and the player's fleet. A login
 * reads everything through bytesRead, while pushes come through transmit, which mostly uses the
 * same readers singly and then fires an event. Islands are updated by id and reports pile up, so
 * the clean-up between two rounds hangs on the changes of stage that bytesReadBriefInfo notices.
 */
#include "game/alliancewar/BiddingWar.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "common/Pushes.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerTournament.h"
#include "kit/FindIn.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

void BiddingWar::bytesRead(IoBuffer& buffer)
{
    // Has to come first, as it sets the two flags that decide below whether a fleet follows.
    bytesReadBriefInfo(buffer);
    readBattle(buffer);
    bytesReadIslandInfoArray(buffer);
    // The data holds a fleet just in this case. Reading one otherwise would eat into the reports.
    if (m_hasWonBet && m_isEnrolled)
        m_fleet = CrossServerTournament::bytesReadFleetSettingDict(buffer);
    readReports(buffer);
}

void BiddingWar::transmit(int type, IoBuffer& buffer)
{
    switch (type) {
    case AllianceWarPush::Reports:
        readReports(buffer);
        return fire(eventReports);
    case AllianceWarPush::Brief:
        bytesReadBriefInfo(buffer);
        return fire(eventStage);
    case AllianceWarPush::Islands:
        bytesReadIslandInfoArray(buffer);
        return fire(eventIslands);
    case AllianceWarPush::Battle:
        readBattle(buffer);
        return fire(eventNextFight);
    case AllianceWarPush::OwnFleet:
        m_fleet = CrossServerTournament::bytesReadFleetSettingDict(buffer);
        return fire(eventFleet);
    case AllianceWarPush::Fighter:
        updateFightersStatusWithData(buffer);
        return fire(eventIslands);
    // Carries nothing to read; the event is the whole message.
    case AllianceWarPush::Outbid:
        return fire(eventOutbid);
    }
}

void BiddingWar::bytesReadBriefInfo(IoBuffer& buffer)
{
    // Keeps the former stage, because the clean-up below depends on the step from one stage to the
    // next. A new object has stage 0, which matches neither step, so its first reading clears
    // nothing.
    int before = std::exchange(m_stage, buffer.readByte());
    buffer.readInt();
    m_stageEndTime = client::readMoment(buffer);
    m_hasWonBet = buffer.readBoolean();
    m_isEnrolled = buffer.readBoolean();
    // A new round begins: reports and fighting alliances go, but the islands themselves stay.
    if (before == Between && m_stage == Bidding) {
        m_reports.clear();
        for (const Ref<AllianceWarIslandInfo>& island : m_islands)
            island->clearTheAllianceInBattleData();
    }
    // The war is over, and the fleet was meant for it alone. The event is fired here because
    // transmit reports just the stage.
    if (before == War && m_stage == Between) {
        m_fleet.clear();
        fire(eventFleet);
    }
}

void BiddingWar::readBattle(IoBuffer& buffer)
{
    m_battleStartTime = client::readMoment(buffer);
    m_battleCount = buffer.readShort();
}

// Islands that are known already are updated, not replaced.
void BiddingWar::bytesReadIslandInfoArray(IoBuffer& buffer)
{
    for (int i = buffer.limitCount(buffer.readShort(), 15); i > 0; --i) {
        int begin = buffer.offset();
        // An island's record begins with its sid, and the id comes second. Both are read ahead for
        // the search, then the buffer goes back, as the island reads them itself.
        buffer.readInt();
        AllianceWarIslandInfo* known = getOneIslandInfoWithId(buffer.readInt());
        buffer.setOffset(begin);
        // The pointer stays good when the vector grows, since the vector holds references and not
        // the islands themselves.
        if (!known)
            known = m_islands.emplace_back(make<AllianceWarIslandInfo>()).get();
        known->bytesRead(&buffer);
    }
}

void BiddingWar::readReports(IoBuffer& buffer)
{
    // Appended to what is there: 2 new reports after 10 make 12.
    std::ranges::move(readRecords<AllianceWarFightReport>(buffer, buffer.readUnsignedShort()), std::back_inserter(m_reports));
}

void BiddingWar::updateFightersStatusWithData(IoBuffer& buffer)
{
    // Three ids lead from the island to the alliance to the fighter. If one of them is unknown,
    // nothing changes.
    AllianceWarIslandInfo* island = getOneIslandInfoWithId(buffer.readInt());
    int allianceId = buffer.readInt();
    int fighterId = buffer.readInt();
    AllianceInBattleInfo* alliance = island ? island->getAllianceInBattle(allianceId) : nullptr;
    AllianceWarFightersInfo* fighter = alliance ? alliance->getFighter(fighterId) : nullptr;
    if (!fighter)
        return;
    fighter->setName(buffer.readUtf());
    fighter->setStatus(buffer.readByte());
}

void BiddingWar::setRegisteredFleet(const FleetPreset& fleet)
{
    m_fleet = fleet;
    // Set at once, without waiting for the next brief info to bring the flag.
    m_isEnrolled = true;
}

AllianceWarIslandInfo* BiddingWar::getOneIslandInfoWithId(int id) const { return findIn(m_islands, id, &AllianceWarIslandInfo::getId); }
