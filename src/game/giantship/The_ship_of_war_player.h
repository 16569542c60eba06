#pragma once

#include "game/giantship/ShipOfWarRules.h"
#include "game/social/RankInfoItem.h"
#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

#include <array>
#include <vector>

// What sinking so many giant ships brings
class The_ship_of_war_kill_award : public engine::Object {
public:
    int getLimitNum() const { return m_limitNum; }
    bool getIsHaveGet() const { return m_isTaken; }
    void setIsHaveGet(bool isTaken) { m_isTaken = isTaken; }
    const std::vector<AwardObj>& getRewards() const { return m_rewards; }

    static engine::Ref<The_ship_of_war_kill_award> bytesRead(client::IoBuffer& buffer);

private:
    int m_limitNum = 0;
    bool m_isTaken = false;
    std::vector<AwardObj> m_rewards;
};

// How far the player has come against the giant ships, which follow one another. The server tells it when he looks at them.
class The_ship_of_war_player : public PlayerPart, public ShipOfWarRules {
public:
    static constexpr int eventBegun = 2739; // a challenge, which the server has agreed to
    static constexpr int eventRanking = 2742;
    static constexpr int eventChanged = 2745; // all that follows but the ranking
    static constexpr int eventRefused = 2749;

    enum Attribute { ClickDamage, ClickCriticalChance, ClickCriticalDamage, ClickGold, attributes };

    static The_ship_of_war_player& instance() { return ofPlayer<The_ship_of_war_player>(); }
    // The stock of challenges, then all that he has reached
    void bytesRead(client::IoBuffer& buffer) override;
    void readBoss(client::IoBuffer& buffer);
    void readLevels(client::IoBuffer& buffer);
    void readClearance(client::IoBuffer& buffer);
    void readKillAwards(client::IoBuffer& buffer);
    void readRanking(client::IoBuffer& buffer);
    void sortKillAwards();

    int getGold() const { return m_gold; } // the event's own
    void setGold(int gold) { m_gold = gold; }
    int getBossLv() const { return m_bossLv; } // from 1
    int getBossNowDamage() const { return m_bossNowDamage; }
    void setBoss(int level, int damage);
    int getOpenMaxLv() const { return m_openMaxLv; }
    int getKills() const { return m_bossLv - 1; }
    static int getBossMaxHP(int level); // past the last ship, that one's

    int getLevel(Attribute attribute) const { return m_levels[attribute]; } // from 1
    static const std::vector<int>& valuesOf(Attribute attribute); // by level
    int getValue(Attribute attribute) const;
    bool isAtMaximum(Attribute attribute) const;
    int getCost(Attribute attribute) const; // of the next level

    // One comes back after a while.
    int getAvailableChallengeTimes() const;
    int getMaxChallengeTimes() const { return m_mostChallenges; }
    int getNextChallengeTimesTime() const; // seconds
    void spendChallenge();

    // All ships are sunk.
    bool getClearance() const { return m_isCleared; }
    int getClearanceRank() const { return m_clearanceRank; }

    std::vector<engine::Ref<The_ship_of_war_kill_award>>& getKillAwards() { return m_killAwards; }
    bool isClaimable(const The_ship_of_war_kill_award& award) const { return !award.getIsHaveGet() && award.getLimitNum() <= getKills(); }
    bool hasClaimable() const;

    const std::vector<engine::Ref<RankInfoItem>>& getRanking() const { return m_ranking; }
    const engine::Ref<RankInfoItem>& getOwnPlace() const { return m_ownPlace; } // null before the ranking has come

private:
    int m_gold = 0;
    int m_bossLv = 1;
    int m_bossNowDamage = 0;
    int m_openMaxLv = 100;
    std::array<int, attributes> m_levels { 1, 1, 1, 1 };
    int m_challenges = 0; // when the server told them
    int m_mostChallenges = 0;
    int m_nextChallengeAt = 0; // by the device's clock
    bool m_isCleared = false;
    int m_clearanceRank = 0;
    std::vector<engine::Ref<The_ship_of_war_kill_award>> m_killAwards; // those that are taken last
    std::vector<engine::Ref<RankInfoItem>> m_ranking;
    engine::Ref<RankInfoItem> m_ownPlace;
};
