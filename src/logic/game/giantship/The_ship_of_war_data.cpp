/*
 * Runs a challenge on values copied from the player's record. After begin has set the end time,
 * click and autoClick both go through strike, which rolls for a critical blow, counts it and
 * passes the damage to hurtBoss. Gold and coins are derived from the total damage when asked for.
 * Time running out or the last ship sinking ends the challenge.
 */
#include "game/giantship/The_ship_of_war_data.h"

#include "client/ClientHelpers.h"
#include "common/GiantShipRules.h"
#include "game/core/Global.h"
#include "kit/random_kit.h"

#include <algorithm>

namespace {

constexpr int second = 1000;
bool happens(int percent) { return randomBelow(100) < percent; }

} // namespace

using State = The_ship_of_war_player;
using Skill = The_ship_of_war_skill;

// Bought effects are added here once, so strike needn't look at them. A coin costs at least 1
// gold, since getCoins divides by it.
The_ship_of_war_data::The_ship_of_war_data(const State& player, const Skill::Choice& props)
    : m_props(props)
    , m_openMaxLv(player.getOpenMaxLv())
    , m_baseDamage(player.getValue(State::ClickDamage))
    , m_criticalChance(
          player.getValue(State::ClickCriticalChance) + (props[Skill::CriticalChance] ? Skill::getEffect(Skill::CriticalChance) : 0))
    , m_criticalDamage(
          player.getValue(State::ClickCriticalDamage) + (props[Skill::CriticalDamage] ? Skill::getEffect(Skill::CriticalDamage) : 0))
    , m_goldBonus(player.getValue(State::ClickGold))
    , m_goldForCoin(std::max(Global::valueAtIndex(State::coinDropNeedNumArray, player.getBossLv() - 1), 1))
    , m_bossLv(player.getBossLv())
    , m_bossNowDamage(player.getBossNowDamage())
{
}

// Must come before any blow: with m_endsAt at 0 no time is left, so click does nothing while
// autoClick takes the full length as passed.
void The_ship_of_war_data::begin() { m_endsAt = client::elapsedMillis() + length * second; }

std::int64_t The_ship_of_war_data::millisLeft() const { return std::max<std::int64_t>(m_endsAt - client::elapsedMillis(), 0); }

// Rounds up, so 1 millisecond left still shows as 1 second.
int The_ship_of_war_data::getChallengeTime() const { return static_cast<int>((millisLeft() + second - 1) / second); }

float The_ship_of_war_data::getTimeShare() const { return static_cast<float>(millisLeft()) / (length * second) * 100; }

The_ship_of_war_data::Blows The_ship_of_war_data::click()
{
    if (isOver())
        return {};
    Blows blows { strike(false) };
    // The first blow may have sunk the last ship, and then no second one may follow.
    if (!m_isWon && m_props[Skill::DoubleClick] && happens(Skill::getEffect(Skill::DoubleClick))) {
        ++m_extraTaps;
        blows.push_back(strike(true));
    }
    return blows;
}

The_ship_of_war_data::Blows The_ship_of_war_data::autoClick()
{
    Blows blows;
    if (!m_props[Skill::AutoClick])
        return blows;
    const std::int64_t passed = length * second - millisLeft();
    // Counts what is due since the start, not since the last call, so uneven calls lose nothing:
    // at 2 blows a second, 1500 milliseconds make 3 due, and with 1 already struck 2 follow. A
    // call after the time is up still delivers the rest.
    for (const std::int64_t due = passed * Skill::getEffect(Skill::AutoClick) / second; m_autoTaps < due && !m_isWon; ++m_autoTaps)
        blows.push_back(strike(true));
    return blows;
}

The_ship_of_war_data::Blow The_ship_of_war_data::strike(bool isExtra)
{
    Blow blow { m_baseDamage, happens(m_criticalChance), isExtra };
    ++m_taps;
    if (blow.isCritical) {
        // The critical damage comes on top of the normal blow: 200 with 50 percent makes 300. The
        // product needs 64 bits.
        blow.damage = static_cast<int>(std::int64_t { m_baseDamage } * (100 + m_criticalDamage) / 100);
        ++m_criticals;
    }
    m_damage += blow.damage;
    blow.sinks = hurtBoss(blow.damage);
    return blow;
}

// Adds damage to the ship, and returns whether the ship has sunk. A blow that sinks a ship does no damage to the next one. The
// last ship keeps its damage when it has sunk.
bool The_ship_of_war_data::hurtBoss(int damage)
{
    m_bossNowDamage += damage;
    if (m_bossNowDamage < State::getBossMaxHP(m_bossLv))
        return false;
    // Compares before the level rises, so after the last ship m_bossLv is one above m_openMaxLv.
    m_isWon = m_bossLv >= m_openMaxLv;
    ++m_bossLv;
    ++m_kills;
    if (!m_isWon)
        m_bossNowDamage = 0;
    return true;
}

std::int64_t The_ship_of_war_data::getOnceGoldGetNum() const
{
    // Drops the rest of the first division before the bonus applies: if 10 damage made 1 gold, 129
    // damage with a bonus of 25 percent would give 12, then 15.
    return m_damage / GiantShipRules::damageForGold * (100 + m_goldBonus) / 100;
}

int The_ship_of_war_data::getCoins() const { return static_cast<int>(getOnceGoldGetNum() / m_goldForCoin); }
