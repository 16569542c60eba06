/*
 * Raises the player's level and reputation level from what he gathers, and reads the requirements
 * and limits that belong to his levels and rank from tables. addExp() and addReputation() share
 * levelUp(), which spends the gathered amount and keeps the rest. Events are fired after the new
 * values are stored, so a listener reads the final state.
 */
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "kit/CappedSum.h"
#include "kit/ClampToInt.h"
#include "sample/role/Player.h"

#include "engine/base/Log.h"

using namespace engine;

namespace {

// Raises the level as long as the gathered amount pays for the next one, but never past the table's end. True where the
// level has risen.
template <class Amount> bool levelUp(int& level, Amount& gathered, const std::vector<Amount>& table)
{
    int before = level;
    // Level 0 pays the price of level 1. In a table of three entries with prices of 100 and 200
    // for levels 1 and 2, 350 gathered at level 1 leaves 250 at level 2, then 50 at level 3, where
    // the loop stops.
    while (level < static_cast<int>(table.size()) && gathered >= Global::valueForLevel(table, std::max(level, 1))) {
        gathered -= Global::valueForLevel(table, std::max(level, 1));
        ++level;
    }
    return level > before;
}

} // namespace

void Player::addExp(int amount)
{
    // At the top level further experience is dropped.
    if (m_level >= static_cast<int>(getExpArray().size()))
        return;
    m_exp = cappedSum(m_exp, amount);
    // Experience that doesn't raise the level is kept but fires no event.
    if (!levelUp(m_level, m_exp, getExpArray()))
        return;
    fire(PlayerPushes::eventLevelRises); // the server's push won't, since the game has the new level already
    fire(eventLevelUp, this);
    fire(PlayerPushes::eventLevelRisen);
}

std::int64_t Player::getExpRequire() const { return Global::valueForLevel(getExpArray(), m_level); }

void Player::addReputation(int amount)
{
    if (m_reputationLevel >= static_cast<int>(playerReputationArray.size()))
        return;
    // The sum is made in 64 bits, since two large ints could overflow before the clamp.
    m_reputation = clampToInt(std::int64_t(m_reputation) + amount);
    bool hasRisen = levelUp(m_reputationLevel, m_reputation, playerReputationArray);
    fire(eventReputation, this);
    if (hasRisen)
        fire(eventReputationLevel, this);
}

int Player::getReputationRequire() const { return Global::valueForLevel(playerReputationArray, m_reputationLevel); }

// A lower or equal rank is stored silently; only a rise is told.
void Player::setPlayerRank(int rank)
{
    bool hasRisen = rank > m_playerRank;
    m_playerRank = rank;
    if (hasRisen)
        fire(eventRankUp, this);
}

int Player::getRankUpLevelRequire() const { return Global::valueForLevel(rankUpLevelArray, m_playerRank); }
int Player::getRankUpMoneyRequire() const { return Global::valueForLevel(rankUpMoneyArray, m_playerRank); }
int Player::getDailyHonor() const { return Global::valueForLevel(dailyHonorArray, m_playerRank); }

// A requirement of 0 for level or money means that no promotion is offered, not that it is free.
bool Player::checkPromoteRank() const
{
    return m_playerRank <= static_cast<int>(rankUpLevelArray.size()) && getRankUpLevelRequire() != 0 && getRankUpMoneyRequire() != 0
        && m_level >= getRankUpLevelRequire() && getMoney() >= getRankUpMoneyRequire();
}

int Player::getCommanderTroops() const { return Global::valueForLevel(commanderTroopsArray, m_commanderLevel); }
int Player::getCommanderSuccess() const { return Global::valueAtIndex(commanderSuccessArray, m_commanderLevel); }
int Player::getActionFleetNum() const { return Global::valueAtIndex(ACTION_FLEETS, m_user_state); }

bool Player::getMineFullState() { return OfficerSystem::instance().isMineFull(); }

int Player::getTroopTakeNum() const
{
    return clampToInt(std::int64_t(Global::valueForLevel(troopTakeArray, m_level)) + OfficerSystem::instance().getLeadershipIncreased());
}
