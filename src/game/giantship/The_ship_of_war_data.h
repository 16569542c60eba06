#pragma once

#include "game/giantship/The_ship_of_war_player.h"
#include "game/giantship/The_ship_of_war_skill.h"

#include <cstdint>
#include <vector>

// One challenge: half a minute in which each tap strikes the giant ship. All of it happens here, and the server hears the sum.
class The_ship_of_war_data {
public:
    static constexpr int length = 30; // seconds

    struct Blow {
        int damage = 0;
        bool isCritical = false;
        bool isExtra = false; // not the player's own finger
        bool sinks = false;
    };
    using Blows = std::vector<Blow>;

    // Against the ship that the player fights, with what he has bought
    The_ship_of_war_data(const The_ship_of_war_player& player, const The_ship_of_war_skill::Choice& props);

    // The time runs from now on. What the player knows of the ship may have gone since he was let in: he has logged in anew.
    void begin();

    // The player's tap, and the second one that it may bring. After the end, nothing.
    Blows click();
    // What has come by itself since the last call
    Blows autoClick();

    bool isOver() const { return m_isWon || millisLeft() <= 0; }
    int getChallengeTime() const; // seconds left
    float getTimeShare() const; // percent left

    int getBossLv() const { return m_bossLv; }
    int getBossNowDamage() const { return m_bossNowDamage; } // also once the last one has sunk

    std::int64_t getOnceChallengeDamage() const { return m_damage; }
    int getClickTimes() const { return m_taps; }
    int getDoubleClickTimes() const { return m_extraTaps; }
    int getCriticalStrikeTimes() const { return m_criticals; }
    int getOnceKillBossNum() const { return m_kills; }
    std::int64_t getOnceGoldGetNum() const;
    int getCoins() const; // that lie there by now
    const The_ship_of_war_skill::Choice& getProps() const { return m_props; }

private:
    std::int64_t millisLeft() const;
    Blow strike(bool isExtra);
    bool hurtBoss(int damage);

    The_ship_of_war_skill::Choice m_props;
    int m_openMaxLv;
    int m_baseDamage;
    int m_criticalChance; // percent, as the next two
    int m_criticalDamage;
    int m_goldBonus;
    int m_goldForCoin;
    std::int64_t m_endsAt = 0; // by the time that has passed
    int m_autoTaps = 0;

    int m_bossLv;
    int m_bossNowDamage;
    bool m_isWon = false; // no ship is left
    std::int64_t m_damage = 0;
    int m_taps = 0; // with the extra ones
    int m_extraTaps = 0;
    int m_criticals = 0;
    int m_kills = 0;
};
