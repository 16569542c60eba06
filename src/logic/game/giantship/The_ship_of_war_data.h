#pragma once

#include "game/giantship/The_ship_of_war_player.h"
#include "game/giantship/The_ship_of_war_skill.h"

#include <cstdint>
#include <vector>

// A challenge: for half a minute, each tap strikes the giant ship. The game works out all damage, and the server hears
// only the sums.
class The_ship_of_war_data {
public:
    static constexpr int length = 30; // length of a challenge in seconds

    struct Blow {
        int damage = 0;
        bool isCritical = false;
        bool isExtra = false; // the blow comes from a bought thing, not from the player's own tap
        bool sinks = false;
    };
    using Blows = std::vector<Blow>;

    // A challenge to the ship that the player fights now, with the things that he has bought for it
    The_ship_of_war_data(const The_ship_of_war_player& player, const The_ship_of_war_skill::Choice& props);

    // Starts the challenge's time. All other values stay those of the constructor, since a new login may have replaced the
    // player's record meanwhile.
    void begin();

    // The blows of a tap: the player's own and, by chance, a second one if he has bought double taps. Empty once the
    // challenge is over.
    Blows click();
    // The automatic blows since the last call
    Blows autoClick();

    bool isOver() const { return m_isWon || millisLeft() <= 0; }
    int getChallengeTime() const; // seconds left of the challenge
    float getTimeShare() const; // percent left of the challenge's time

    int getBossLv() const { return m_bossLv; }
    int getBossNowDamage() const { return m_bossNowDamage; } // damage to the current ship; it stays after the last ship has sunk

    std::int64_t getOnceChallengeDamage() const { return m_damage; }
    int getClickTimes() const { return m_taps; }
    int getDoubleClickTimes() const { return m_extraTaps; }
    int getCriticalStrikeTimes() const { return m_criticals; }
    int getOnceKillBossNum() const { return m_kills; }
    std::int64_t getOnceGoldGetNum() const;
    int getCoins() const; // how many coins the screen lets fall: one for so much gold
    const The_ship_of_war_skill::Choice& getProps() const { return m_props; }

private:
    std::int64_t millisLeft() const;
    Blow strike(bool isExtra);
    bool hurtBoss(int damage);

    The_ship_of_war_skill::Choice m_props;
    int m_openMaxLv;
    int m_baseDamage;
    int m_criticalChance; // percent, as the next two values
    int m_criticalDamage;
    int m_goldBonus;
    int m_goldForCoin;
    std::int64_t m_endsAt = 0; // milliseconds of a clock that no change of the device's time affects
    int m_autoTaps = 0;

    int m_bossLv;
    int m_bossNowDamage;
    bool m_isWon = false; // the last ship has sunk
    std::int64_t m_damage = 0;
    int m_taps = 0; // all blows, also those that bought things add
    int m_extraTaps = 0;
    int m_criticals = 0;
    int m_kills = 0;
};
