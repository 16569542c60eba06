/*
 * Keeps the counts of what a player has done, which tasks, orders and achievements read through
 * timesOf(). note() counts first and checks afterwards, because checkTasks() works with the new
 * numbers. The helpers on top derive the least that a player must have done from what he owns.
 */
#include "server/tasks/Deeds.h"

#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/ranking/RankingState.h"
#include "server/tasks/TasksState.h"

#include <algorithm>

namespace practice {

namespace {

// Level 1 comes with the building and is no upgrade: levels 1, 3 and 0 make 0 + 2 + 0 = 2.
int upgradesStanding(const PlayerState& player)
{
    int sum = 0;
    for (const auto& [site, building] : player.buildings)
        sum += std::max(building.level - 1, 0);
    return sum;
}

// Counts also ships that wait for their repair, or they would count as newly built after it.
int shipsOwned(const PlayerState& player)
{
    const std::map<int, int> afloat = shipsOf(player);
    int sum = 0;
    for (const auto* ships : { &afloat, &player.damagedShips, &player.torpedoedShips })
        for (const auto& [sid, count] : *ships)
            sum += count;
    return sum;
}

int levelsResearched(const PlayerState& player)
{
    int sum = 0;
    for (const auto& [site, building] : player.buildings)
        for (const auto& [technology, level] : building.researched)
            sum += level;
    return sum;
}

} // namespace

void note(PlayerState& player, Deed deed, int times)
{
    countDeed(player, deed, times);
    checkTasks(player);
}

void countDeed(PlayerState& player, Deed deed, int times) { player.part<TasksState>().deeds[static_cast<int>(deed)] += times; }

int timesOf(const PlayerState& player, Deed deed) { return entryOf(player.part<TasksState>().deeds, static_cast<int>(deed)); }

void countEarlierDeeds(PlayerState& player)
{
    const std::pair<Deed, int> traces[] { { Deed::Upgrade, upgradesStanding(player) }, { Deed::Research, levelsResearched(player) },
        { Deed::Victory, player.part<CampaignState>().battlesWon() }, { Deed::Ship, shipsOwned(player) } };
    // Counts are only raised, never lowered, so a second call does no harm and deeds whose traces
    // are gone stay counted.
    for (auto [deed, times] : traces)
        if (times > timesOf(player, deed))
            player.part<TasksState>().deeds[static_cast<int>(deed)] = times;
}

} // namespace practice
