#pragma once

#include "common/ClaimState.h"
#include "common/Prices.h"
#include "game/crossserver/CrossServerRecords.h"
#include "sample/AwardObj.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/role/PlayerPart.h"

#include <iterator>
#include <map>

// The tournament between the captains of all game servers. All who enrol fight in the qualifying round, and the best 64 go on to
// six rounds of finals. CrossServerTournamentPort reads the server's pushes, CrossServerTournamentHandler sends what the player
// does. All times are the server's.
class CrossServerTournament : public PlayerPart {
public:
    using enum ClaimState::State;
    enum RewardType { BetReward = 0, ChampionReward = 1, Last64Reward = 7, QualifyingReward = 8 }; // 1 to 7 are places in the finals
    static constexpr int lastStage = 6; // the stage of the finals in which the final itself is fought
    static constexpr int reportsPerPage = 20;

    static CrossServerTournament& instance() { return ofPlayer<CrossServerTournament>(); }

    void bytesRead(client::IoBuffer& buffer) override;

    void readTournament(client::IoBuffer& buffer);
    void readBriefInfo(client::IoBuffer& buffer);
    void readPreliminariesReports(client::IoBuffer& buffer);
    void readChallengers(client::IoBuffer& buffer);
    void readMatchInfos(client::IoBuffer& buffer);
    void readBets(client::IoBuffer& buffer);
    void readRewardStatuses(client::IoBuffer& buffer);
    void readRewards(client::IoBuffer& buffer);
    static FleetPreset bytesReadFleetSettingDict(client::IoBuffer& buffer);

    // The ships that the player has registered for the tournament. They needn't be in port any more.
    const FleetPreset& getFleetSetting(bool isAttack) const { return isAttack ? m_attackFleet : m_defenceFleet; }
    void takeFleetSetting(int selfChallengerId, const FleetPreset& attack, const FleetPreset& defence);
    bool hasAttackFleet() const { return m_hasAttackFleet; } // whether the player takes part in the tournament
    bool isOut() const; // whether the player has taken part, but has nothing to fight for any more
    // Seconds in which the player can still save fleets; -1 if he can't
    int getTimeLeftForSavingFleet() const;
    int getLowestLevel() const { return m_lowestLevel; } // the lowest level at which a player can enrol

    bool isTournamentOpen() const { return m_isOpen; }
    int getTournamentEndTime() const { return m_times.tournamentEnd; }
    int getFinalsStage() const { return m_finalsStage; } // 0 before the finals
    bool canBet() const; // true from the end of the qualifying round until the round of 64 begins
    bool isOver() const;
    bool isRunning() const { return m_isOpen && !isOver(); }
    // What happens now, as a text, and the time up to which the screen counts down; 0 if it doesn't
    struct Phase {
        std::string text;
        int until = 0;
    };
    Phase getPhase() const;

    const std::vector<CrossServerFightReport>& getPreliminariesFightReports() const { return m_preliminariesFightReports; }
    // Whether there are reports of the qualifying round that the player hasn't seen
    bool isPreliminariesIconVisible() const { return m_isPreliminariesIconVisible; }
    void setPreliminariesIconVisible(bool isVisible) { m_isPreliminariesIconVisible = isVisible; }
    bool checkIfThePreliminariesAreFinished() const;
    bool checkIfSelfHavePassedThePreliminaries() const { return getChallengerWithId(m_selfChallengerId) != nullptr; }

    bool checkIfTheTournamentFinalMatchIsFinished() const;
    std::vector<CrossServerChallenger> getChallengersArray() const; // captains with more victories come first
    const CrossServerChallenger* getChallengerWithId(int id) const;
    int getMaxPageNumberWithMatchType(int type) const; // 0 if there is no such match yet
    // Pages count from 0. The last eight captains have a single page: two groups of four, and then the semi-finals and the final
    // as soon as they are known.
    std::vector<CrossServerBattleGroupInfo> getBattleGroups(int matchType, int page) const;

    static constexpr int betChoices = std::size(Prices::bets);
    static int getBetAmountForRank(int choice);
    static int getBetVipLevelRequiredForRank(int choice);

    int getSelfChallengerId() const { return m_selfChallengerId; } // 0 if the player takes no part in the tournament
    const std::string& getSelfServerName() const { return m_selfServerName; }
    const std::string& getSelfCountryName() const { return m_selfCountryName; }
    int getBetRewardStatus() const { return m_betRewardStatus; }
    int getRankRewardStatus() const { return m_rankRewardStatus; }
    bool isRewardWaiting() const { return m_betRewardStatus == Claimable || m_rankRewardStatus == Claimable; }
    void setRewardClaimed(bool isForRank) { (isForRank ? m_rankRewardStatus : m_betRewardStatus) = Claimed; }
    // The type of reward for the player's place; -1 before the final is over, or if he hasn't taken part
    int getTheRankRewardTypeAvailable() const;
    const std::vector<AwardObj>* getRewards(int type) const; // null if the server hasn't told these rewards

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
    std::vector<CrossServerChallenger> m_challengers; // in the order in which the server first named them
    std::map<int, CrossServerMatchInfo> m_matchInfos; // the tournament's matches by type
    std::map<int, std::vector<AwardObj>> m_rewards; // the tournament's rewards by type
    int m_selfChallengerId = 0;
    int m_betRewardStatus = NotClaimable;
    int m_rankRewardStatus = NotClaimable;
    std::string m_selfServerName;
    std::string m_selfCountryName;
};
