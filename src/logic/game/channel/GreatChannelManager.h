#pragma once

#include "common/ClaimState.h"
#include "common/SeaTerms.h"
#include "game/battle/FightManager.h"
#include "game/channel/GreatChannelRules.h"
#include "game/core/ForePort.h"
#include "game/social/RankInfoItem.h"
#include "sample/role/PlayerPart.h"

#include <map>
#include <string>
#include <vector>

class GreatPoint;

// What the player has reached at a point of the great channel in this period
struct GreatPointInfo {
    using enum ChannelPoint::State;
    using enum ClaimState::State;

    GreatPoint* getPoint() const; // null if the static data doesn't have the point
    ClaimState::State getAwardButState() const; // state of the point's chest
    ClaimState::State getTaskState(int task) const;
    // Whether the player can claim something here: the point's own reward, or that of a task
    bool isReceiveAward() const;
    void bytesReadTasks(client::IoBuffer& buffer); // reads the states of the tasks' rewards
    bool isEmptied() const; // whether the player has claimed everything at this point, also the rewards of the tasks

    int pointSid = 0;
    int state = Open;
    int star = 0;
    std::map<int, int> awardState; // states of the tasks' rewards, by the task's sid
};

// The player with the best fight at a point, which others can watch
struct GreatTopBack : engine::Object {
    std::string name;
    int pointSid = 0;
    int level = 0;
};

// The great channel: a row of places, called points, that players conquer anew in each period. For each period, a
// player chooses a degree of difficulty, and each degree has a ranking. GreatChannelHandler sends the requests.
class GreatChannelManager : public PlayerPart, public GreatChannelRules {
public:
    static constexpr int eventRanking = 2492;
    static constexpr int eventTopList = 2493;
    static constexpr int eventPeriod = 2494; // fired when a new period of the great channel has begun, or the player has another degree
    static constexpr int eventPoints = 9020; // fired when the stars or the chest of a point have changed

    // The ranking of a degree, in the server's order: by stars, then by the sum of the scores that the player's fights at its points have
    // brought.
    struct Ranking {
        std::vector<engine::Ref<RankInfoItem>> players;
        int pages = 0; // how many pages the server has sent
        bool hasMore = false;
    };

    static GreatChannelManager& instance() { return ofPlayer<GreatChannelManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void bytesReadRank(client::IoBuffer& buffer, int page);
    void bytesReadRankTop(client::IoBuffer& buffer);
    // Reads what a won fight has changed at its point. Returns how far each condition was met.
    FightReplay::Conditions bytesReadGreatFightDesc(client::IoBuffer& buffer, int pointSid);

    std::vector<GreatPointInfo>& getPointArray() { return m_points; }
    GreatPointInfo* getPointInfo(int pointSid);
    // Index of the first point without stars; 0 if all points have stars
    int getScrollViewIdx() const;
    // Sets a point's stars. Returns false if that would take stars away, or the point isn't known.
    bool changeStar(int pointSid, int star);

    bool isRunning() const; // whether a period is running; between two periods, nobody can fight
    int getFlushTime() const { return m_flushTime; } // when the period ends, in seconds of the server's clock
    int getSettleTime() const { return m_settleTime; } // from when on the reward for the rank can be claimed
    int getPointDegre() const { return m_degree; } // 0 if the player hasn't chosen a degree
    bool isPlaying() const { return m_degree != 0 && isRunning(); }

    bool getRankAwardState() const;
    bool isRankAwardTaken() const { return m_lastRank > 0 && !m_isAwardWaiting; }
    void setAwardState(bool isWaiting) { m_isAwardWaiting = isWaiting; }
    int getLastWeekRank() const { return m_lastRank; }
    int getLastWeekDegree() const { return m_lastDegree; }
    bool isChestWaiting() const; // whether the player can claim a chest; between two periods he can't
    bool isAnythingWaiting() const; // whether a chest or the reward for the rank can be claimed

    const Ranking& getRanking(int degree) const;
    const std::vector<engine::Ref<GreatTopBack>>& getTopList(int degree) const;
    // Whether the server has sent the ranking of this degree, even if it is empty
    bool hasRanking(int degree) const { return m_rankings.contains(degree); }
    bool hasTopList(int degree) const { return m_topLists.contains(degree); }
    int getNextPage(int degree) const; // number of the page to ask for next, from 1
    const RankInfoItem& getSelfRank() const { return m_ownRank; }
    void clearRankData();

    static int getJoinLimitLevel(int degree); // the player's level that the degree needs; 0 if any level will do

private:
    int m_flushTime = 0;
    int m_settleTime = 0;
    int m_degree = 0;
    bool m_isAwardWaiting = false;
    int m_lastRank = 0; // the player's rank in the previous period; 0 if he had none
    int m_lastDegree = 0;
    std::vector<GreatPointInfo> m_points; // sorted by chapter
    std::map<int, Ranking> m_rankings; // rankings by degree
    std::map<int, std::vector<engine::Ref<GreatTopBack>>> m_topLists;
    RankInfoItem m_ownRank;
};

extern const ForePort::Pushes greatChannelPushes;
