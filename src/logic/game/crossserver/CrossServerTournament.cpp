/*
 * Keeps the state of the tournament of all servers and works out from it what the screens show:
 * the current phase, the groups of a round, and whether the player may save a fleet, bet or take a
 * reward. readTournament replaces the whole state, and the smaller readers each update one part.
 * Many answers depend on the clock as well as on the data, so they can change without a new
 * message. m_finalsStage is 0 until the finals begin and then gives the number of their stage.
 */
#include "game/crossserver/CrossServerTournament.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/fleet/FleetChoicer.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<CrossServerTournament> crossServerTournament("CrossServerTournament");

int now() { return client::currentRectifiedTimeSeconds(); }

template <class Read> void readRecords(IoBuffer& buffer, int smallest, Read read)
{
    // Stops as soon as the buffer has failed, so that a message that is too short doesn't fill the
    // lists with empty records.
    for (int i = buffer.limitCount(buffer.readUnsignedShort(), smallest); i > 0 && !buffer.hasFailed(); --i)
        read();
}

// Guards the table of bets against a wrong index; the price and the VIP level are 0 for such a
// choice.
bool isBet(int choice) { return choice >= 0 && choice < CrossServerTournament::betChoices; }

} // namespace

void CrossServerTournament::bytesRead(IoBuffer& buffer)
{
    bool isShown = buffer.readBoolean();
    Global::player->setCrossServerTournamentIsVisible(isShown);
    if (isShown)
        readTournament(buffer);
}

void CrossServerTournament::readTournament(IoBuffer& buffer)
{
    *this = CrossServerTournament();
    readBriefInfo(buffer);
    // A closed tournament's message ends after the flag.
    if (!m_isOpen)
        return;
    m_defenceFleet = bytesReadFleetSettingDict(buffer);
    m_attackFleet = bytesReadFleetSettingDict(buffer);
    m_hasAttackFleet = !m_attackFleet.empty();
    readPreliminariesReports(buffer);
    readChallengers(buffer);
    readMatchInfos(buffer);
    readBets(buffer);
    m_selfChallengerId = buffer.readInt();
    readRewardStatuses(buffer);
    readRewards(buffer);
    m_selfServerName = buffer.readUtf();
    m_selfCountryName = buffer.readUtf();
    m_isPreliminariesIconVisible = buffer.readBoolean();
}

void CrossServerTournament::readBriefInfo(IoBuffer& buffer)
{
    m_isOpen = buffer.readBoolean();
    if (!m_isOpen)
        return;
    // Ten numbers in the order of the message: six times, the lowest level, the stage's start and
    // end, and the stage itself.
    for (int* time : { &m_times.tournamentStart, &m_times.tournamentEnd, &m_times.fleetSettingStart, &m_times.fleetSettingEnd,
             &m_times.preliminariesStart, &m_times.preliminariesEnd, &m_lowestLevel, &m_stageStartTime, &m_stageEndTime, &m_finalsStage })
        *time = buffer.readInt();
    // The stage is used to build text keys and is compared with numbers of wins, so it is kept in
    // its range.
    m_finalsStage = std::clamp(m_finalsStage, 0, lastStage);
}

void CrossServerTournament::readPreliminariesReports(IoBuffer& buffer)
{
    readRecords(buffer, CrossServerFightReport::smallestRecord,
        [&] { m_preliminariesFightReports.push_back(CrossServerFightReport::bytesRead(buffer)); });
}

void CrossServerTournament::readChallengers(IoBuffer& buffer)
{
    // Three numbers of four bytes, and one byte for each of four texts.
    constexpr int smallestRecord = 16;
    bool isFirst = m_challengers.size() == 1; // a single known captain is dropped for the server's list, several are kept
    readRecords(buffer, smallestRecord, [&] {
        // Clears the list at the first record and not before, so that an empty list from the
        // server leaves the known captain in place.
        if (std::exchange(isFirst, false))
            m_challengers.clear();
        CrossServerChallenger challenger = CrossServerChallenger::bytesRead(buffer);
        auto known = std::ranges::find(m_challengers, challenger.id, &CrossServerChallenger::id);
        if (known == m_challengers.end()) {
            m_challengers.push_back(std::move(challenger));
            return;
        }
        // The new record replaces the old one at the same position, which keeps the order of the
        // list. The bet has to be carried over, as the record just read has 0 there.
        challenger.countryName = known->countryName;
        challenger.betNumber = known->betNumber;
        *known = std::move(challenger);
    });
}

void CrossServerTournament::readMatchInfos(IoBuffer& buffer)
{
    constexpr int smallestRecord = 10;
    readRecords(buffer, smallestRecord, [&] {
        CrossServerMatchInfo match = CrossServerMatchInfo::bytesRead(buffer);
        // A round that is sent again replaces the old one of the same type; the other rounds stay.
        m_matchInfos[match.type] = std::move(match);
    });
}

void CrossServerTournament::readBets(IoBuffer& buffer)
{
    readRecords(buffer, 8, [&] {
        auto challenger = std::ranges::find(m_challengers, buffer.readInt(), &CrossServerChallenger::id);
        // Read even if the captain is unknown, so that the next record starts at the right place.
        // Bets on unknown captains are dropped, so the captains must be read first.
        int gems = buffer.readInt();
        if (challenger != m_challengers.end())
            challenger->betNumber = gems;
    });
}

void CrossServerTournament::readRewardStatuses(IoBuffer& buffer)
{
    m_betRewardStatus = buffer.readByte();
    m_rankRewardStatus = buffer.readByte();
}

void CrossServerTournament::readRewards(IoBuffer& buffer)
{
    readRecords(buffer, 3, [&] {
        int type = buffer.readUnsignedShort();
        m_rewards[type] = AwardObj::bytesReadAwards(&buffer);
    });
}

FleetPreset CrossServerTournament::bytesReadFleetSettingDict(IoBuffer& buffer)
{
    // The :: selects the global function, which returns a list, and not the one above, which calls
    // a function for each record.
    return FleetChoicer::presetOf(::readRecords<Fleet>(buffer, buffer.readUnsignedByte()));
}

void CrossServerTournament::takeFleetSetting(int selfChallengerId, const FleetPreset& attack, const FleetPreset& defence)
{
    m_selfChallengerId = selfChallengerId;
    // If the player has set only one fleet, it serves for both attack and defence.
    m_attackFleet = attack.empty() ? defence : attack;
    m_defenceFleet = defence.empty() ? attack : defence;
    m_hasAttackFleet = true;
}

bool CrossServerTournament::isOut() const
{
    const CrossServerChallenger* self = getChallengerWithId(m_selfChallengerId);
    // At stage 3, a captain needs 2 wins to be still in, so one with 1 win is out. Once the finals
    // have begun, a player who isn't among the captains is out, too. Without a fleet, he hasn't
    // taken part and doesn't count as out.
    return m_hasAttackFleet && m_finalsStage > 0 && (!self || self->wonBattleNumber < m_finalsStage - 1);
}

// Returns the seconds left, or -1 if no fleet can be saved now. Saving is closed from the end of
// the fleet setting to the end of the preliminaries, and while a stage is fought.
int CrossServerTournament::getTimeLeftForSavingFleet() const
{
    bool isQualifying = now() > m_times.fleetSettingEnd && now() < m_times.preliminariesEnd;
    bool isStageFought = now() > m_stageStartTime && now() <= m_stageEndTime;
    if (isQualifying || isStageFought)
        return -1;
    // Both ends belong to the period: if it ends at 1000, the result is 10 at 990, 0 at 1000 and
    // -1 at 1001.
    if (now() >= m_times.fleetSettingStart && now() <= m_times.fleetSettingEnd)
        return m_times.fleetSettingEnd - now();
    // Between the stages, only players who are still in may change their fleets, until the next
    // stage starts. If the known start has already passed, the difference is negative and becomes
    // -1.
    return m_hasAttackFleet && !isOut() ? std::max(m_stageStartTime - now(), -1) : -1;
}

bool CrossServerTournament::canBet() const { return m_finalsStage == 1 && now() <= m_stageStartTime; }

bool CrossServerTournament::isOver() const { return now() > m_times.tournamentEnd; }

CrossServerTournament::Phase CrossServerTournament::getPhase() const
{
    auto numbered = [](int number) { return "crossServerWar_time" + std::to_string(number); };
    // The rows are in the order of time, since the first one whose time hasn't come yet is the
    // current phase. At stage 2, the text is number 3 until the fights start and number 9 until
    // they end.
    const Phase countdowns[] = {
        { numbered(0), m_times.fleetSettingStart },
        { numbered(1), m_times.fleetSettingEnd },
        { "CrossServerWarQualifying_startTime", m_times.preliminariesStart },
        { "CrossServerWarQualifying_endTime", m_times.preliminariesEnd },
        { numbered(m_finalsStage + 1), m_stageStartTime },
        { numbered(m_finalsStage + 7), m_stageEndTime },
    };
    auto translated = [](const Phase& phase) { return Phase { Global::translate(phase.text), phase.until }; };
    for (const Phase& phase : countdowns)
        if (now() < phase.until)
            return translated(phase);
    if (m_finalsStage == lastStage && !isOver())
        return translated({ isRewardWaiting() ? "crossServerWar_accept_over" : "crossServerWar_closes", m_times.tournamentEnd });
    // No countdown is left here, so the phase has only a text: at stage 2, number 15.
    return translated({ m_finalsStage ? numbered(m_finalsStage + 13) : "crossServerWar_preliminariesOver" });
}

bool CrossServerTournament::checkIfThePreliminariesAreFinished() const
{
    return m_finalsStage > 0 && now() + client::clockInaccuracy >= m_times.preliminariesEnd; // the server sends the finals at once
}

bool CrossServerTournament::checkIfTheTournamentFinalMatchIsFinished() const
{
    // True only from the end of the last stage to the end of the tournament, which also limits the
    // time for taking the rank reward.
    return m_finalsStage == lastStage && now() >= m_stageEndTime && !isOver();
}

std::vector<CrossServerChallenger> CrossServerTournament::getChallengersArray() const
{
    // The captains with the most wins come first. As the list is reversed before a stable sort,
    // captains with equal wins appear in the opposite of the server's order: A with 2 wins, B with
    // 3 and C with 2 become B, C, A.
    std::vector<CrossServerChallenger> challengers(m_challengers.rbegin(), m_challengers.rend());
    std::ranges::stable_sort(challengers, std::greater(), &CrossServerChallenger::wonBattleNumber);
    return challengers;
}

const CrossServerChallenger* CrossServerTournament::getChallengerWithId(int id) const
{
    auto found = std::ranges::find(m_challengers, id, &CrossServerChallenger::id);
    // Points into the list, so it must not be kept beyond the next reading of captains.
    return found == m_challengers.end() ? nullptr : &*found;
}

int CrossServerTournament::getMaxPageNumberWithMatchType(int type) const
{
    auto match = m_matchInfos.find(type);
    return match == m_matchInfos.end() ? 0 : match->second.pageNumber();
}

// Group 2 has seats 8 to 11 and reports 4 and 5. The result has four captains in any case: a seat
// that is missing or whose captain is unknown gets an empty one with id 0, so positions still
// match the seats.
CrossServerBattleGroupInfo CrossServerTournament::groupOf(const CrossServerMatchInfo& match, int group) const
{
    CrossServerBattleGroupInfo info;
    for (int i = 0; i < CrossServerMatchInfo::challengersPerGroup; ++i) {
        auto seat = static_cast<std::size_t>(group * CrossServerMatchInfo::challengersPerGroup + i);
        const CrossServerChallenger* challenger
            = seat < match.challengerIds.size() ? getChallengerWithId(match.challengerIds[seat]) : nullptr;
        info.challengers.push_back(challenger ? *challenger : CrossServerChallenger());
    }
    constexpr int each = CrossServerMatchInfo::fightReportsPerGroup;
    info.fightReports = match.fightReportsFrom(group * each, each);
    return info;
}

// Pages count from 0. An unknown round gives no groups, and for the final eight the page is
// ignored.
std::vector<CrossServerBattleGroupInfo> CrossServerTournament::getBattleGroups(int matchType, int page) const
{
    auto found = m_matchInfos.find(matchType);
    if (found == m_matchInfos.end())
        return {};
    const CrossServerMatchInfo& match = found->second;
    std::vector<CrossServerBattleGroupInfo> groups;
    if (matchType != CrossServerMatchInfo::FinalEight) {
        int first = page * CrossServerMatchInfo::groupsPerPage;
        // For 32 captains, page 1 shows groups 4 to 7 of 8; the minimum cuts off a page that isn't
        // full.
        for (int group = first; group < std::min(first + CrossServerMatchInfo::groupsPerPage, match.groupNumber()); ++group)
            groups.push_back(groupOf(match, group));
        return groups;
    }
    constexpr int semiFinal = 4, final = 6; // indexes of the first semi-final's report and of the final's
    // The quarter-finals fill two ordinary groups with reports 0 to 3. The semi-finals and the
    // final follow as groups without captains, and only once they have reports, so the result has
    // two to four groups.
    groups = { groupOf(match, 0), groupOf(match, 1) };
    for (auto reports : { match.fightReportsFrom(semiFinal, 2), match.fightReportsFrom(final, 1) })
        if (!reports.empty())
            groups.push_back({ {}, std::move(reports) });
    return groups;
}

int CrossServerTournament::getBetAmountForRank(int choice) { return isBet(choice) ? Prices::bets[choice].gems : 0; }
int CrossServerTournament::getBetVipLevelRequiredForRank(int choice) { return isBet(choice) ? Prices::bets[choice].vipLevel : 0; }

int CrossServerTournament::getTheRankRewardTypeAvailable() const
{
    // -1 means that there is no reward to take now.
    if (!m_hasAttackFleet || !checkIfTheTournamentFinalMatchIsFinished())
        return -1;
    const CrossServerChallenger* self = getChallengerWithId(m_selfChallengerId);
    // Each win lowers the type by one: a captain without a win gets Last64Reward, and the champion
    // with 6 wins the type 6 below it. A player who didn't reach the finals gets the reward for
    // qualifying.
    return self ? Last64Reward - self->wonBattleNumber : QualifyingReward;
}

const std::vector<AwardObj>* CrossServerTournament::getRewards(int type) const
{
    auto found = m_rewards.find(type);
    // Null if the server has sent no rewards of this type. The pointer leads into the map, so it
    // ends with the next readTournament.
    return found == m_rewards.end() ? nullptr : &found->second;
}
