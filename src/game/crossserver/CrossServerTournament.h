#pragma once

#include "game/crossserver/CrossServerRecords.h"
#include "sample/AwardObj.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/role/PlayerPart.h"

#include <map>

// The tournament between the captains of all game servers: who enrols fights in the qualifying round, and the best 64 go on to
// six rounds of finals. CrossServerTournamentPort hears what is new, CrossServerTournamentHandler sends what the player does.
// All times are the server's.
class CrossServerTournament : public PlayerPart {
public:
    enum RewardStatus { NoReward = 0, Claimable = 1, Claimed = 2 };
    enum RewardType { BetReward = 0, ChampionReward = 1, Last64Reward = 7, QualifyingReward = 8 }; // by place, between these
    static constexpr int lastStage = 6; // of the finals: the final itself
    static constexpr int reportsPerPage = 20;

    static CrossServerTournament& instance() { return ofPlayer<CrossServerTournament>(); }

    void bytesRead(client::IoBuffer& buffer) override;

    // Pieces of the record, which also come alone
    void readTournament(client::IoBuffer& buffer);
    void readBriefInfo(client::IoBuffer& buffer);
    void readPreliminariesReports(client::IoBuffer& buffer);
    void readChallengers(client::IoBuffer& buffer);
    void readMatchInfos(client::IoBuffer& buffer);
    void readBets(client::IoBuffer& buffer);
    void readRewardStatuses(client::IoBuffer& buffer);
    void readRewards(client::IoBuffer& buffer);
    static FleetPreset bytesReadFleetSettingDict(client::IoBuffer& buffer);

    // The player's own ships, as he has registered them. They needn't be at home any more.
    const FleetPreset& getFleetSetting(bool isAttack) const { return isAttack ? m_attackFleet : m_defenceFleet; }
    void takeFleetSetting(int selfChallengerId, const FleetPreset& attack, const FleetPreset& defence);
    bool hasAttackFleet() const { return m_hasAttackFleet; } // he takes part
    bool isOut() const; // he was, and has nothing to fight for any more
    // Seconds; -1 where he can't save fleets now
    int getTimeLeftForSavingFleet() const;
    int getLowestLevel() const { return m_lowestLevel; } // to enrol

    bool isTournamentOpen() const { return m_isOpen; }
    int getTournamentEndTime() const { return m_times.tournamentEnd; }
    int getFinalsStage() const { return m_finalsStage; } // 0 before them
    bool canBet() const; // until the round of 64 is fought
    bool isOver() const;
    bool isRunning() const { return m_isOpen && !isOver(); }
    // What happens now: a text, and the time up to which it counts down, or 0
    struct Phase {
        std::string text;
        int until = 0;
    };
    Phase getPhase() const;

    const std::vector<CrossServerFightReport>& getPreliminariesFightReports() const { return m_preliminariesFightReports; }
    // New ones wait to be looked at.
    bool isPreliminariesIconVisible() const { return m_isPreliminariesIconVisible; }
    void setPreliminariesIconVisible(bool isVisible) { m_isPreliminariesIconVisible = isVisible; }
    bool checkIfThePreliminariesAreFinished() const;
    bool checkIfSelfHavePassedThePreliminaries() const { return getChallengerWithId(m_selfChallengerId) != nullptr; }

    bool checkIfTheTournamentFinalMatchIsFinished() const;
    std::vector<CrossServerChallenger> getChallengersArray() const; // who has won most comes first
    const CrossServerChallenger* getChallengerWithId(int id) const;
    int getMaxPageNumberWithMatchType(int type) const; // 0 where there is no such match yet
    // Pages count from 0. The last eight have one, of two blocks and, once they are there, the semi-finals and the final.
    std::vector<CrossServerBattleGroupInfo> getBattleGroups(int matchType, int page) const;

    static constexpr int betChoices = 5;
    static int getBetAmountForRank(int choice);
    static int getBetVipLevelRequiredForRank(int choice);

    int getSelfChallengerId() const { return m_selfChallengerId; } // 0 where he takes no part
    const std::string& getSelfServerName() const { return m_selfServerName; }
    const std::string& getSelfCountryName() const { return m_selfCountryName; }
    int getBetRewardStatus() const { return m_betRewardStatus; }
    int getRankRewardStatus() const { return m_rankRewardStatus; }
    bool isRewardWaiting() const { return m_betRewardStatus == Claimable || m_rankRewardStatus == Claimable; }
    void setRewardClaimed(bool isForRank) { (isForRank ? m_rankRewardStatus : m_betRewardStatus) = Claimed; }
    // Which one the player's place brings, or -1 as long as that is open
    int getTheRankRewardTypeAvailable() const;
    const std::vector<AwardObj>* getRewards(int type) const; // null where the server hasn't told them

private:
    CrossServerBattleGroupInfo groupOf(const CrossServerMatchInfo& match, int group) const;

    struct Times {
        int tournamentStart = 0, tournamentEnd = 0;
        int fleetSettingStart = 0, fleetSettingEnd = 0;
        int preliminariesStart = 0, preliminariesEnd = 0;
    };

    bool m_isOpen = false;
    Times m_times;
    int m_lowestLevel = 50;
    int m_stageStartTime = 0;
    int m_stageEndTime = 0;
    int m_finalsStage = 0;
    FleetPreset m_defenceFleet;
    FleetPreset m_attackFleet;
    bool m_hasAttackFleet = false;
    std::vector<CrossServerFightReport> m_preliminariesFightReports; // in the order in which they came
    bool m_isPreliminariesIconVisible = false;
    std::vector<CrossServerChallenger> m_challengers; // in the order in which they first came
    std::map<int, CrossServerMatchInfo> m_matchInfos; // by type
    std::map<int, std::vector<AwardObj>> m_rewards; // by type
    int m_selfChallengerId = 0;
    int m_betRewardStatus = NoReward;
    int m_rankRewardStatus = NoReward;
    std::string m_selfServerName;
    std::string m_selfCountryName;
};
