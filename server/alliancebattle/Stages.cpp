#include "server/alliancebattle/Stages.h"

#include <numeric>

namespace practice {

namespace {

constexpr std::size_t numbersOfSquadron = 5; // place, ship, number, attack and life

std::vector<int> fullStage(int sid)
{
    std::vector<int> numbers = Catalog::shipped().find("challengeFactory", sid)->list("troopArray");
    std::vector<int> ships;
    for (std::size_t i = 2; i < numbers.size(); i += numbersOfSquadron)
        ships.push_back(numbers[i]);
    return ships;
}

int sumOf(const std::vector<int>& ships) { return std::accumulate(ships.begin(), ships.end(), 0); }

} // namespace

int progressOf(const AllianceState& alliance, int stage)
{
    constexpr int whole = 100;
    auto found = alliance.battle.stages.find(stage);
    if (found == alliance.battle.stages.end())
        return whole;
    int all = sumOf(fullStage(stage));
    return (sumOf(found->second.left) * whole + all - 1) / all;
}

int progressFor(const AllianceState& alliance, int stage, int playerId)
{
    int progress = progressOf(alliance, stage);
    return progress > 0 || alliance.battle.stages.at(stage).chests.contains(playerId) ? progress : -1;
}

} // namespace practice
