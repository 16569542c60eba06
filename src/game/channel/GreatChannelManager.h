#pragma once

#include "game/battle/FightManager.h"
#include "game/channel/GreatChannelRules.h"
#include "game/core/ForePort.h"
#include "game/social/RankInfoItem.h"
#include "sample/role/PlayerPart.h"

#include <map>
#include <string>
#include <vector>

class GreatPoint;

// A point of the great channel, as far as the player has come there in this period
struct GreatPointInfo {
    enum State { Open = 1, ChestReady, Closed }; // and others, once the chest is empty
    enum Award : int { NotEarned, Claimable, Claimed };

    GreatPoint* getPoint() const; // null where this game doesn't know it
    Award getAwardButState() const; // of its chest
    Award getTaskState(int task) const;
    // Something in its chest waits, be it the point's own or that of a task.
    bool isReceiveAward() const;
    bool isEmptied() const; // with all that its tasks bring

    int pointSid = 0;
    int state = Open;
    int star = 0;
    std::map<int, int> awardState; // of its tasks, by sid
};

// Whose fight at a point can be watched
struct GreatTopBack : engine::Object {
    std::string name;
    int pointSid = 0;
    int level = 0;
};

// The great channel: points that are fought for in periods, each time in one degree, and a ranking for each degree. The server
// decides; GreatChannelHandler asks.
class GreatChannelManager : public PlayerPart, public GreatChannelRules {
public:
    static constexpr int eventRanking = 2492;
    static constexpr int eventTopList = 2493;
    static constexpr int eventPeriod = 2494; // another one, or another degree
    static constexpr int eventPoints = 9020; // stars and chests

    // In the server's order. The fight score counts where the stars are the same.
    struct Ranking {
        std::vector<engine::Ref<RankInfoItem>> players;
        int pages = 0; // that have come
        bool hasMore = false;
    };

    static GreatChannelManager& instance() { return ofPlayer<GreatChannelManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void bytesReadRank(client::IoBuffer& buffer, int page);
    void bytesReadRankTop(client::IoBuffer& buffer);
    // What a won fight has changed at its point, and how far each condition was fulfilled
    FightReplay::Conditions bytesReadGreatFightDesc(client::IoBuffer& buffer, int pointSid);

    std::vector<GreatPointInfo>& getPointArray() { return m_points; }
    GreatPointInfo* getPointInfo(int pointSid);
    // The first one without stars, or 0: an index
    int getScrollViewIdx() const;
    // Never takes stars away.
    bool changeStar(int pointSid, int star);

    bool isRunning() const; // the period; nobody fights between two of them
    int getFlushTime() const { return m_flushTime; } // its end, by the server's clock
    int getSettleTime() const { return m_settleTime; } // when its award can be claimed
    int getPointDegre() const { return m_degree; } // 0 where none was chosen
    bool isPlaying() const { return m_degree != 0 && isRunning(); }

    bool getRankAwardState() const;
    bool isRankAwardTaken() const { return m_lastRank > 0 && !m_isAwardWaiting; }
    void setAwardState(bool isWaiting) { m_isAwardWaiting = isWaiting; }
    int getLastWeekRank() const { return m_lastRank; }
    int getLastWeekDegree() const { return m_lastDegree; }
    bool isChestWaiting() const; // nobody gets at them between two periods
    bool isAnythingWaiting() const; // a chest or the award

    const Ranking& getRanking(int degree) const;
    const std::vector<engine::Ref<GreatTopBack>>& getTopList(int degree) const;
    // Whether the server has told it, though it may be empty
    bool hasRanking(int degree) const { return m_rankings.contains(degree); }
    bool hasTopList(int degree) const { return m_topLists.contains(degree); }
    int getNextPage(int degree) const; // from 1
    const RankInfoItem& getSelfRank() const { return m_ownRank; }
    void clearRankData();

    static int getJoinLimitLevel(int degree); // 0 where there is no limit

private:
    int m_flushTime = 0;
    int m_settleTime = 0;
    int m_degree = 0;
    bool m_isAwardWaiting = false;
    int m_lastRank = 0; // in the period before; 0 without one
    int m_lastDegree = 0;
    std::vector<GreatPointInfo> m_points; // by chapter
    std::map<int, Ranking> m_rankings; // by degree
    std::map<int, std::vector<engine::Ref<GreatTopBack>>> m_topLists;
    RankInfoItem m_ownRank;
};

extern const ForePort::Pushes greatChannelPushes;
