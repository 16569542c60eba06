/*
 * Makes up a fixed list of contestants and fits out players whom the server runs with fleets and
 * officers. captains() builds its list at the first call through invent(), which takes a stranger
 * for each number, hires his crew, sets his defence and sorts by fight score. The choices made
 * here come from arithmetic on number, level and place, without chance. writeCrew() sends a
 * player's officers to the game, place by place.
 */
#include "server/sea/InventedCaptains.h"

#include "server/Realm.h"
#include "server/Strangers.h"
#include "server/officers/OfficersState.h"

#include <algorithm>
#include <cmath>

namespace practice {

namespace {

std::vector<Captain> invent()
{
    constexpr int count = InServerWar - OnLadder, firstNumber = 20;
    std::vector<Captain> all;
    for (int i = 0; i < count; ++i) {
        int number = firstNumber + 2 * i;
        Captain captain { PlayerState::stranger(number, 1), realms[static_cast<std::size_t>(i) % realms.size()].name };
        captain.state.name = strangersName(OnLadder + i);
        hireCrew(captain.state, number);
        captain.state.defence = fullFleetOf(captain.state);
        captain.state.id = i + 1;
        all.push_back(std::move(captain));
    }
    // Captains with equal scores keep the order of their numbers. Ids were given before the sort,
    // so an id is not a rank.
    std::ranges::stable_sort(all, std::greater(), [](const Captain& captain) { return captain.state.fightScore; });
    return all;
}

} // namespace

std::vector<FleetState> fullFleetOf(const PlayerState& player)
{
    constexpr int places = 6, shipsALevel = 6;
    constexpr double smallest = 8, full = 24; // levels between which invented captains' fleets grow from a few ships to all
    // Level 16 is halfway: 0.5 to the power 1.5 is about 0.354, and 16 * 6 * 0.354 is cut to 33
    // ships. At level 8 the share is 0, and the lower bound 1 + 8 / 4 gives 3.
    const double share = std::pow(std::clamp((player.level - smallest) / (full - smallest), 0.0, 1.0), 1.5);
    const int count = std::max(static_cast<int>(player.level * shipsALevel * share), 1 + player.level / 4);
    std::vector<int> kinds;
    for (const auto& [sid, count] : player.standingFleet)
        kinds.push_back(sid);
    std::vector<FleetState> fleets;
    for (int slot = 0; slot < places && !kinds.empty(); ++slot)
        fleets.push_back({ kinds[static_cast<std::size_t>(slot) % kinds.size()], count, slot });
    return fleets;
}

void hireCrew(PlayerState& state, int number)
{
    constexpr int mostRanks = 6, levelsARank = 12;
    int crew = std::min(state.level / 12, OfficersState::places);
    for (int place = 1; place <= crew; ++place) {
        // Number 20 at level 40 gets quality 1 + (20 + 1 + 2) % 4 = 4 for place 1. The remainder
        // keeps the key between 1 and 4.
        const std::vector<int>& kinds = kindsByQuality().at(1 + (number + place + state.level / 20) % 4);
        int sid = kinds[static_cast<std::size_t>(number * 7 + place * 3) % kinds.size()];
        // Two places can come to the same sid; the later one then stays empty.
        if (!state.part<OfficersState>().has(sid))
            state.part<OfficersState>().add(sid, std::clamp(state.level / levelsARank, 1, mostRanks), state.level).location = place;
    }
}

PlayerState withCrew(PlayerState player)
{
    hireCrew(player, player.id);
    return player;
}

const std::vector<Captain>& captains()
{
    static const std::vector<Captain> all = invent();
    return all;
}

void writeCrew(client::IoBuffer& buffer, const PlayerState& player)
{
    std::vector<const OfficerState*> crew = player.part<OfficersState>().inFleet();
    buffer.writeByte(OfficersState::places);
    for (int place = 1; place <= OfficersState::places; ++place) {
        auto officer = std::ranges::find(crew, place, &OfficerState::location);
        // An empty place sends just this false, without the fields below.
        buffer.writeBoolean(officer != crew.end());
        if (officer == crew.end())
            continue;
        buffer.writeInt((*officer)->id);
        buffer.writeShort((*officer)->sid);
        buffer.writeByte((*officer)->rank);
        buffer.writeByte((*officer)->level);
        buffer.writeInt((*officer)->exp);
        buffer.writeByte(static_cast<int>((*officer)->superChips.size()));
        for (int chip : (*officer)->superChips)
            buffer.writeShort(chip);
    }
}

} // namespace practice
