#pragma once

#include "common/ActivityTerms.h"
#include "game/giantship/ShipOfWarRules.h"
#include "game/social/RankInfoItem.h"
#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

#include <array>
#include <vector>

// The reward for sinking a number of giant ships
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

// The player's progress against the giant ships, which follow one another. The server sends it when he opens their screen.
class The_ship_of_war_player : public PlayerPart, public ShipOfWarRules {
public:
    static constexpr int eventBegun = 2739; // fired when the server has agreed to a challenge
    static constexpr int eventRanking = 2742;
    static constexpr int eventChanged = 2745; // fired when the player's progress has changed, in anything but the ranking
    static constexpr int eventRefused = 2749;

    using Attribute = TapAttribute::Attribute;
    using enum TapAttribute::Attribute;

    static The_ship_of_war_player& instance() { return ofPlayer<The_ship_of_war_player>(); }
    void bytesRead(client::IoBuffer& buffer) override;
    void readBoss(client::IoBuffer& buffer);
    void readLevels(client::IoBuffer& buffer);
    void readClearance(client::IoBuffer& buffer);
    void readKillAwards(client::IoBuffer& buffer);
    void readRanking(client::IoBuffer& buffer);
    void sortKillAwards();

    int getGold() const { return m_gold; } // gold that only counts for the giant ships
    void setGold(int gold) { m_gold = gold; }
    int getBossLv() const { return m_bossLv; } // number of the ship that the player fights, from 1
    int getBossNowDamage() const { return m_bossNowDamage; }
    void setBoss(int level, int damage);
    int getOpenMaxLv() const { return m_openMaxLv; }
    int getKills() const { return m_bossLv - 1; }
    static int getBossMaxHP(int level); // a level past the last ship gives the last ship's strength

    int getLevel(Attribute attribute) const { return m_levels[attribute]; } // an attribute's level, from 1
    static const std::vector<int>& valuesOf(Attribute attribute); // the attribute's values, by level
    int getValue(Attribute attribute) const;
    bool isAtMaximum(Attribute attribute) const;
    int getCost(Attribute attribute) const; // price of the attribute's next level

    // The number of challenges that the player can begin now. He gets one more after some time.
    int getAvailableChallengeTimes() const;
    int getMaxChallengeTimes() const { return m_mostChallenges; }
    int getNextChallengeTimesTime() const; // seconds until the player gets one more challenge
    void spendChallenge();

    // Whether the player has sunk all giant ships
    bool getClearance() const { return m_isCleared; }
    int getClearanceRank() const { return m_clearanceRank; }

    std::vector<engine::Ref<The_ship_of_war_kill_award>>& getKillAwards() { return m_killAwards; }
    bool isClaimable(const The_ship_of_war_kill_award& award) const { return !award.getIsHaveGet() && award.getLimitNum() <= getKills(); }
    bool hasClaimable() const;

    const std::vector<engine::Ref<RankInfoItem>>& getRanking() const { return m_ranking; }
    const engine::Ref<RankInfoItem>& getOwnPlace() const { return m_ownPlace; } // null until the server has sent the ranking

private:
    int m_gold = 0;
    int m_bossLv = 1;
    int m_bossNowDamage = 0;
    int m_openMaxLv = 100;
    std::array<int, attributes> m_levels { 1, 1, 1, 1 };
    int m_challenges = 0; // challenges left, without those that have come back since m_nextChallengeAt
    int m_mostChallenges = 0;
    int m_nextChallengeAt = 0; // when the player gets one more challenge, by the device's clock
    bool m_isCleared = false;
    int m_clearanceRank = 0;
    std::vector<engine::Ref<The_ship_of_war_kill_award>> m_killAwards; // rewards that are taken stand at the end
    std::vector<engine::Ref<RankInfoItem>> m_ranking;
    engine::Ref<RankInfoItem> m_ownPlace;
};
