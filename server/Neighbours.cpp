/*
 * Plays the fleets of players whom nobody is playing: muster fills up their ships and posts a part
 * as defence, and revenge puts together a voyage against an attacker. Both fill fleets through
 * add, which limits places and stack sizes.
 */
#include "server/Neighbours.h"

#include "server/Accounts.h"

#include <algorithm>
#include <numeric>

namespace practice {

namespace {

constexpr int slots = 6;

// Puts so many ships of a kind into the next free place.
int add(std::vector<FleetState>& fleet, const PlayerState& player, int sid, int count)
{
    auto slot = static_cast<int>(fleet.size());
    count = std::min(count, Catalog::shipped().rules("roleFactory").at("troops", player.level - 1));
    if (count < 1 || slot >= slots || PlayerState::isStealthShip(sid))
        return 0;
    fleet.push_back({ sid, count, slot });
    return count;
}

} // namespace

bool isLeftToServer(const World& world, std::size_t realm, const PlayerState& player)
{
    return !player.standingFleet.empty() && std::ranges::none_of(world.accounts, [&](const auto& entry) {
        const Account& account = entry.second;
        auto chosen = account.chosen.find(realm);
        return chosen != account.chosen.end() && chosen->second == player.id && !account.session.expired();
    });
}

void muster(PlayerState& neighbour)
{
    constexpr int share = 2; // one of so many
    if (std::ranges::count(neighbour.voyages, neighbour.cell, &VoyageState::source) > 0)
        return; // not all are at home
    // The old defence goes back first, so that the ships are counted whole before they are divided
    // again.
    neighbour.returnShips(std::exchange(neighbour.defence, {}));
    for (auto [sid, count] : neighbour.standingFleet) {
        int& ships = neighbour.ships[sid];
        // With 100 standing and 60 left, the count rises to 100 and up to 50 are posted.
        ships = std::max(ships, count);
        ships -= add(neighbour.defence, neighbour, sid, ships / share);
    }
}

std::optional<VoyageState> revenge(PlayerState& neighbour, const VoyageState& attack)
{
    auto count = [](int sum, const FleetState& stack) { return sum + stack.count; };
    int left = std::accumulate(attack.fleets.begin(), attack.fleets.end(), 0, count);
    VoyageState answer { .target = attack.source, .targetName = attack.owner, .avenges = true };
    // The answer has at most as many ships as the attack had, taken kind by kind until none are
    // left to match.
    for (auto [sid, ships] : neighbour.ships)
        left -= add(answer.fleets, neighbour, sid, std::min(ships, left));
    if (answer.fleets.empty() || !neighbour.takeShips(answer.fleets))
        return {};
    return answer;
}

} // namespace practice
