/*
 * Holds what the player has reached against the giant ships, as read from server replies, and
 * answers questions about it with the static tables. Levels count from 1 and table entries from 0.
 * The stock of challenges isn't updated by a timer: a stored number and the time of the next
 * challenge are enough to work out the present stock, and spendChallenge writes both anew.
 */
#include "game/giantship/The_ship_of_war_player.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/GiantShipRules.h"
#include "game/core/Global.h"
#include "game/social/TimedRank.h"
#include "sample/Factories.h"
#include "sample/activity/The_ship_of_war_boss.h"

#include <algorithm>
#include <tuple>

using namespace engine;
using client::IoBuffer;

Ref<The_ship_of_war_kill_award> The_ship_of_war_kill_award::bytesRead(IoBuffer& buffer)
{
    auto award = make<The_ship_of_war_kill_award>();
    award->m_limitNum = buffer.readInt();
    award->m_isTaken = buffer.readBoolean();
    award->m_rewards = AwardObj::bytesReadAwards(&buffer);
    return award;
}

void The_ship_of_war_player::bytesRead(IoBuffer& buffer)
{
    m_challenges = buffer.readUnsignedByte();
    // The reply gives a wait in seconds; it is stored as a point in time, so it needs no counting
    // down.
    m_nextChallengeAt = client::timeIn(buffer.readInt());
    m_mostChallenges = buffer.readInt();
    readBoss(buffer);
    m_gold = buffer.readInt();
    m_openMaxLv = buffer.readInt();
    readLevels(buffer);
    readClearance(buffer);
}

void The_ship_of_war_player::readBoss(IoBuffer& buffer)
{
    m_bossLv = std::max(buffer.readInt(), 1);
    m_bossNowDamage = std::max(buffer.readInt(), 0);
}

void The_ship_of_war_player::readLevels(IoBuffer& buffer)
{
    // A level below 1 would make getValue look before the start of its table.
    for (int& level : m_levels)
        level = std::max(buffer.readInt(), 1);
}

void The_ship_of_war_player::readClearance(IoBuffer& buffer)
{
    m_isCleared = buffer.readBoolean();
    // The rank is in the reply only after a clearance; reading it otherwise would shift all that
    // follows.
    if (m_isCleared)
        m_clearanceRank = buffer.readInt();
}

void The_ship_of_war_player::readKillAwards(IoBuffer& buffer)
{
    // Four bytes for the limit and one for the flag leave one for the rewards.
    constexpr int shortest = 6; // bytes of the shortest record of a reward
    m_killAwards.clear();
    for (int left = buffer.limitCount(buffer.readInt(), shortest); left > 0; --left)
        m_killAwards.push_back(The_ship_of_war_kill_award::bytesRead(buffer));
    sortKillAwards();
}

void The_ship_of_war_player::sortKillAwards()
{
    // False sorts before true, so awards not yet taken come first, each part by rising limit: open
    // 10, taken 5, open 3 become 3, 10, 5.
    std::ranges::stable_sort(m_killAwards, {}, [](const auto& award) { return std::tuple(award->getIsHaveGet(), award->getLimitNum()); });
}

void The_ship_of_war_player::readRanking(IoBuffer& buffer)
{
    constexpr int shortest = 10; // bytes of the shortest record of a place
    m_ranking.clear();
    for (int left = buffer.limitCount(buffer.readUnsignedByte(), shortest); left > 0; --left)
        m_ranking.push_back(readTimedRank(buffer));
    // The player's own place follows the list and isn't part of its count, so it is read even when
    // the list is empty.
    m_ownPlace = readTimedRank(buffer);
    m_ownPlace->isSelf = true;
}

void The_ship_of_war_player::setBoss(int level, int damage)
{
    m_bossLv = level;
    m_bossNowDamage = damage;
}

int The_ship_of_war_player::getBossMaxHP(int level)
{
    constexpr int highestSid = 0xFFFF; // the static data has no higher sid; limits the search if the server sends a much higher level
    // A level without a record takes the health of the nearest lower one: if records end at 50,
    // level 53 gets that of 50. The result is at least 1, also when nothing is found.
    for (level = std::min(level, highestSid); level > 0; --level)
        if (auto* boss = The_ship_of_war_Factory::instance()->getSample<The_ship_of_war_boss>(level))
            return std::max(boss->getBossMaxHP(), 1);
    return 1;
}

const std::vector<int>& The_ship_of_war_player::valuesOf(Attribute attribute)
{
    // The attribute is the index here, so this order must match the values of Attribute.
    const std::vector<int>* const lists[] { &clickDamageArray, &clickCriticalChanceArray, &clickCriticalDamageArray, &clickGoldArray };
    return *lists[attribute];
}

int The_ship_of_war_player::getValue(Attribute attribute) const
{
    return Global::valueAtIndex(valuesOf(attribute), m_levels[attribute] - 1);
}

bool The_ship_of_war_player::isAtMaximum(Attribute attribute) const
{
    // With 10 values, level 10 is the highest, as getValue then reads the last one.
    return m_levels[attribute] >= static_cast<int>(valuesOf(attribute).size());
}

// Reads one entry further than getValue does, for the price of the next level: at level 1 this is
// the second entry.
int The_ship_of_war_player::getCost(Attribute attribute) const { return Global::valueAtIndex(attributeLvUpCostArray, m_levels[attribute]); }

int The_ship_of_war_player::getAvailableChallengeTimes() const
{
    const int since = client::currentTimeSeconds() - m_nextChallengeAt;
    // The first challenge returns at m_nextChallengeAt itself, hence the + 1. If one took 600
    // seconds, 650 seconds after that time 2 would have returned.
    const int returned = since < 0 ? 0 : since / GiantShipRules::secondsForChallenge + 1;
    // The maximum limits only what returns with time; a stored number above it is kept.
    return std::max(m_challenges, std::min(m_challenges + returned, m_mostChallenges));
}

int The_ship_of_war_player::getNextChallengeTimesTime() const
{
    const int left = m_nextChallengeAt - client::currentTimeSeconds();
    // Once the stored time has passed, the wait runs in rounds: with 600 seconds for a challenge
    // and 650 passed, 50 of the current round are gone and 550 remain.
    return left > 0 ? left : GiantShipRules::secondsForChallenge - -left % GiantShipRules::secondsForChallenge;
}

// Takes one challenge. If the player still had all of them, the wait for the next one begins now.
void The_ship_of_war_player::spendChallenge()
{
    // Both values are worked out from the old fields, so they must be taken before either field is
    // written. With 2 stored, at most 5, and 650 seconds passed at 600 each, 4 are available and
    // the wait is 550; 3 are then stored, and the returned ones aren't counted twice.
    const int available = getAvailableChallengeTimes();
    const int wait = available < m_mostChallenges ? getNextChallengeTimesTime() : GiantShipRules::secondsForChallenge;
    m_nextChallengeAt = client::timeIn(wait);
    m_challenges = std::max(available - 1, 0);
}

bool The_ship_of_war_player::hasClaimable() const
{
    // An empty list, as before the first answer about rewards, gives false.
    return std::ranges::any_of(m_killAwards, [this](const auto& award) { return isClaimable(*award); });
}
