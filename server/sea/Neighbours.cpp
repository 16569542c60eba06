/*
 * Runs the players whom the server has invented while nobody plays them. muster() brings a
 * neighbour's ships back to their standing numbers and sets up his defence, and revenge() takes
 * ships from his port for a counterattack. Both fill their fleets through add(), which keeps to
 * the slots and to the limit of the player's level. addNewcomer() creates a role and has the
 * weakest neighbour in the realm write to it, and isLeftToServer() tells whether a neighbour is
 * without a human player right now.
 */
#include "server/sea/Neighbours.h"

#include "client/ClientHelpers.h"
#include "common/MapGrid.h"
#include "engine/base/Format.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"

#include <algorithm>
#include <numeric>
#include <ranges>

namespace practice {

namespace {

constexpr int slots = 6;

// Puts ships of one kind into the next free slot. Returns how many have found room.
int add(std::vector<FleetState>& fleet, const PlayerState& player, int sid, int count)
{
    // Slots are filled without gaps, so the size of the fleet is the number of the next one.
    auto slot = static_cast<int>(fleet.size());
    count = std::min(count, Catalog::shipped().rules("roleFactory").at("troops", player.level - 1));
    // With a result of 0 the fleet is unchanged, so callers can subtract the result from their own
    // count without a further check.
    if (count < 1 || slot >= slots || PlayerState::isStealthShip(sid))
        return 0;
    fleet.push_back({ sid, count, slot });
    return count;
}

// The kinds of ships that guard the home; the other ships stay in port.
std::set<int> strongestKinds(const std::map<int, int>& ships)
{
    std::vector<std::pair<double, int>> kinds;
    // Kinds that the catalogue doesn't know are passed over.
    for (auto [sid, count] : ships)
        if (const Template* ship = Catalog::shipped().find("propFactory", sid); ship && !PlayerState::isStealthShip(sid))
            kinds.emplace_back(ship->fraction("attack") * ship->fraction("life"), sid);
    // Pairs sort by power first; of two equally strong kinds the one with the higher sid comes
    // first.
    std::ranges::sort(kinds, std::greater());
    std::set<int> strongest;
    for (auto [power, sid] : kinds | std::views::take(slots))
        strongest.insert(sid);
    return strongest;
}

// Takes ships off the damaged ones, since the server has replaced them. Otherwise they would count as ships that the
// player has built.
void takeDamaged(PlayerState& player, int sid, int count)
{
    // With 5 ships to take, 3 damaged and 4 torpedoed, the 3 go first and their entry is erased;
    // then 2 torpedoed ones go and 2 remain.
    for (auto* damaged : { &player.damagedShips, &player.torpedoedShips }) {
        auto ships = damaged->find(sid);
        if (ships == damaged->end())
            continue;
        const int taken = std::min(ships->second, count);
        count -= taken;
        if ((ships->second -= taken) == 0)
            damaged->erase(ships);
    }
}

// A standing fleet marks the candidates; strangers are left out. Among equals in level the first
// one found stays. The result is null if the realm has none.
const PlayerState* weakestNeighbour(const World& world, std::size_t realm)
{
    const PlayerState* weakest = nullptr;
    for (const auto& [name, account] : world.accounts)
        for (const auto& [id, role] : account.roles)
            if (role.realm == realm && !role.state.standingFleet.empty() && role.state.past != Past::Stranger
                && (!weakest || role.state.level < weakest->level))
                weakest = &role.state;
    return weakest;
}

} // namespace

PlayerState& addNewcomer(World& world, Account& account, std::size_t realm, const std::string& name)
{
    int now = client::currentTimeSeconds();
    PlayerState& newcomer = addRole(world, account, realm, name, PlayerState::newcomer(now));
    if (const PlayerState* neighbour = weakestNeighbour(world, realm)) {
        // The grid counts from 0, the letter from 1.
        int column = MapGrid::getColByindex(neighbour->cell) + 1;
        int row = MapGrid::getRowByindex(neighbour->cell) + 1;
        addMail(newcomer,
            { .type = MailType::PlayerMail,
                .title = "Your neighbour",
                .sender = neighbour->name,
                .text = engine::formatText("New here? You'll find me on the map at %d, %d. My few ships are mostly rust, "
                                           "so please don't tell anyone.",
                    column, row),
                .sentAt = now });
    }
    return newcomer;
}

// The account keeps its chosen role after the session has ended, so both must be checked: the role
// is chosen in this realm, and the session is still alive.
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
    constexpr int share = 2; // of the strongest kinds, one of so many ships goes to the defence
    if (std::ranges::count(neighbour.voyages, neighbour.cell, &VoyageState::source) > 0)
        return; // the neighbour's defence is only renewed when all his fleets are home
    // The old defence must return to port first. Otherwise its ships would look lost below and be
    // replaced a second time.
    neighbour.returnShips(std::exchange(neighbour.defence, {}));
    const std::set<int> guards = strongestKinds(neighbour.standingFleet);
    for (auto [sid, count] : neighbour.standingFleet) {
        int& ships = neighbour.ships[sid];
        // With 10 standing ships and 7 in port, 3 come off the damaged ones and the port is set to
        // 10. A guarding kind then sends up to 5 to the defence. Ships beyond the standing number
        // are kept.
        if (ships < count) {
            takeDamaged(neighbour, sid, count - ships);
            ships = count;
        }
        if (guards.contains(sid))
            ships -= add(neighbour.defence, neighbour, sid, ships / share);
    }
    // Set only while it is empty, so later musters don't change the level up to which the defence
    // is refilled.
    if (neighbour.guard.empty())
        neighbour.guard = neighbour.defence; // refillDefence() fills the defence up to this
}

std::optional<VoyageState> revenge(PlayerState& neighbour, const VoyageState& attack)
{
    auto count = [](int sum, const FleetState& stack) { return sum + stack.count; };
    // An attack with 50 ships, answered from a port with 30 and 40, gets 30 of the first kind and
    // 20 of the second. Once nothing is left, add() turns the remaining kinds away.
    int left = std::accumulate(attack.fleets.begin(), attack.fleets.end(), 0, count);
    // The other fields, such as the source and the times, keep their defaults here.
    VoyageState answer { .target = attack.source, .targetName = attack.owner, .avenges = true };
    for (auto [sid, ships] : neighbour.ships)
        left -= add(answer.fleets, neighbour, sid, std::min(ships, left));
    if (answer.fleets.empty() || !neighbour.takeShips(answer.fleets))
        return {};
    return answer;
}

} // namespace practice
