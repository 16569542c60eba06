/*
 * Compares the realm's players by power, resources, honour or achievement points, and works out
 * the ships and the honour that this rests on. No ranking is stored: a page or a place is found by
 * valuing and sorting all players afresh. Honour is likewise computed from the ships whenever it
 * is needed, and `player.honour` merely remembers the number last told, so that `tell` can notice
 * a change. `begin` fills that memory and the fight score before they are used.
 */
#include "server/ranking/RankingState.h"

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "common/SocialTerms.h"
#include "server/Area.h"
#include "server/RealmState.h"
#include "server/tasks/Achievements.h"

#include <algorithm>
#include <numeric>

namespace practice {

namespace {

using client::IoBuffer;

using Kind = RankingKind::Kind;
using enum RankingKind::Kind;

std::int64_t valueOf(const PlayerState& player, Kind kind)
{
    switch (kind) {
    case Power:
        return player.fightScore;
    case Resources:
        // Sums the resources from the first up to and including `Money`; the + 1 is there because
        // the end of the range is exclusive. The 64-bit start value makes the whole sum 64 bits
        // wide.
        return std::accumulate(player.resources.begin(), player.resources.begin() + PlayerState::Money + 1, std::int64_t());
    case Honour:
        return honourOf(player);
    // Stands for `Achievements`, the one kind that has no case of its own.
    default:
        return achievementPoints(player).first;
    }
}

struct Place {
    std::int64_t value;
    const PlayerState* player;
};

// The ranking's players, the best first. Of two equal players, the one with the lower id leads.
std::vector<Place> placesIn(const RealmState& realm, Kind kind)
{
    std::vector<Place> places;
    for (const PlayerState* player : realm.everybody())
        places.push_back({ valueOf(*player, kind), player });
    // The id makes the order complete. Without it, players of equal value could change places
    // between two requests and show up on two pages or on none.
    std::ranges::sort(
        places, [](const Place& a, const Place& b) { return a.value != b.value ? a.value > b.value : a.player->id < b.player->id; });
    return places;
}

int placeOf(const PlayerState& player, const std::vector<Place>& places)
{
    return placeAmong(places, player.id, [](const Place& place) { return place.player->id; });
}

// The kind is fixed at compile time because it decides the width of the values sent: 64 bits for
// resources, 32 for the others.
template <Kind kind> void sendPage(CommandRequest& request)
{
    constexpr std::size_t length = 20;
    const PlayerState& player = request.player();
    std::vector<Place> places = placesIn(request.realm(), kind);
    auto write = [&request](std::int64_t value) {
        if constexpr (kind == Resources)
            request.reply.writeLongLong(value);
        else
            request.reply.writeInt(static_cast<int>(value));
    };
    // Pages count from 0. With 45 players, page 2 runs from 40 to 45 and has five rows; page 3
    // would start at 60, is held to 45 and comes out empty.
    std::size_t first = std::min(length * static_cast<std::size_t>(request.body.readUnsignedByte()), places.size());
    std::size_t last = std::min(first + length, places.size());
    request.reply.writeByte(static_cast<int>(last - first));
    for (std::size_t i = first; i < last; ++i) {
        request.reply.writeUtf(places[i].player->name);
        request.reply.writeByte(places[i].player->level);
        write(places[i].value);
    }
    // The player's own place and value follow the rows on whatever page he asked for, even an
    // empty one.
    request.reply.writeInt(placeOf(player, places));
    write(valueOf(player, kind));
}

void tell(PlayerState& player, std::vector<Push>& pushes, int)
{
    int honour = honourOf(player);
    // Remembers the new honour while comparing it with the old, so a change is pushed once.
    if (std::exchange(player.honour, honour) != honour)
        pushes.push_back(pushOf(ClientPort::news, NewsPush::Honour, [honour](IoBuffer& push) { push.writeInt(honour); }));
}

// Adds the ships that are being turned into better ones: until they are finished, they still count as what they were.
void addRefits(const PlayerState& player, std::map<int, int>& ships)
{
    for (const auto& [site, building] : player.buildings)
        for (const Order& order : building.orders) {
            // Orders in other buildings use up no ships that would have to be counted here.
            if (building.sid != BuildingState::RefitYard && building.sid != BuildingState::AdvancementYard)
                continue;
            const std::vector<int> pairs
                = Catalog::shipped().find("propFactory", order.sid)->list("upgradeShipConsume"); // pairs of a ship's sid and its number
            // An order for 3 ships that takes 2 of ship 101 for each adds 2 * 3 = 6 to that sid.
            // An odd number at the end of the list has no partner and is ignored.
            for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
                ships[pairs[i]] += pairs[i + 1] * order.count;
        }
}

} // namespace

std::map<int, int> shipsOf(const PlayerState& player)
{
    // Works on a copy, so the player's own store stays as it is while the other places are added.
    std::map<int, int> ships = player.ships;
    auto add = [&ships](const std::vector<FleetState>& fleet) {
        for (const FleetState& stack : fleet)
            ships[stack.sid] += stack.count;
    };
    add(player.defence);
    // The list can hold voyages under another owner's name; counting those would credit the player
    // with ships that aren't his.
    for (const VoyageState& voyage : player.voyages)
        if (voyage.owner == player.name)
            add(voyage.fleets);
    addRefits(player, ships);
    return ships;
}

// Ten ships with 500 life, 100 attack and 80 defence have a strength of 6800, which makes 68
// points. The division comes after the sum, so that the remainders of the single kinds aren't
// lost. The cap keeps the result within an int.
int honourOf(const PlayerState& player)
{
    constexpr int share = 100; // one point of honour for so much life, attack and defence of the player's ships
    std::int64_t strength = 0;
    // A sid that the catalog doesn't know adds nothing.
    for (auto [sid, count] : shipsOf(player))
        if (const Template* ship = Catalog::shipped().find("propFactory", sid))
            strength += std::int64_t(count) * (ship->number("life") + ship->number("attack") + ship->number("defence"));
    return static_cast<int>(std::min<std::int64_t>(strength / share, 2'000'000'000));
}

// Values and sorts all players for this one number, so it is costly to call in a loop.
int powerPlaceOf(const PlayerState& player) { return placeOf(player, placesIn(*player.realm, Power)); }
int achievementPlaceOf(const PlayerState& player) { return placeOf(player, placesIn(*player.realm, Achievements)); }

// Serves the rankings of all players by power, resources, honour and achievements
extern const Area rankingArea {
    .name = "ranking",
    .commands = {
        { { ServerPort::ranking, RankingRequest::GetPower }, sendPage<Power> },
        { { ServerPort::ranking, RankingRequest::GetResources }, sendPage<Resources> },
        { { ServerPort::ranking, RankingRequest::GetHonour }, sendPage<Honour> },
        { { ServerPort::ranking, RankingRequest::GetAchievements }, sendPage<Achievements> },
    },
    .player = { .begin =
                    [](PlayerState& player, int) {
                        player.honour = honourOf(player); // otherwise the game would be told at once that it has changed
                        // The ranking by power reads this stored score rather than computing the
                        // strength anew.
                        player.fightScore = player.strength();
                    } },
    .block = { { "honour", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeInt(honourOf(player)); } } },
    .tell = tell,
};

} // namespace practice
