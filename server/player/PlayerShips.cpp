/*
 * Moves a player's ships between his idle stock in `ships`, counted by sid, and the stacks in
 * `defence`, each at a slot. Checking and taking a fleet treat both as one stock, while returned
 * ships become idle. Refilling the defence then brings idle ships back to the slots that `guard`
 * asks for. Ships that can be repaired are kept apart from both, in two maps of their own.
 */
#include "common/PlayerOption.h"
#include "common/ShipType.h"
#include "server/PlayerState.h"

#include <algorithm>

namespace practice {

bool PlayerState::hasShips(const std::vector<FleetState>& fleet) const
{
    // Stacks of the same sid are summed first, since two stacks of 5 need 10 ships and not 5 twice
    // over.
    std::map<int, int> wanted;
    for (const FleetState& stack : fleet)
        wanted[stack.sid] += stack.count;
    return std::ranges::all_of(wanted, [this](const auto& entry) {
        int count = entryOf(ships, entry.first);
        for (const FleetState& stack : defence)
            count += stack.sid == entry.first ? stack.count : 0;
        return count >= entry.second;
    });
}

// Sends idle ships to a place of the defence, up to the number that the player wants there.
void PlayerState::post(int sid, const FleetState& wanted)
{
    auto place = std::ranges::find(defence, wanted.slot, &FleetState::slot);
    // With 10 wanted, 4 in place and 3 idle, 6 are missing and 3 are sent. A place that holds more
    // than wanted keeps its surplus. The place must be empty or hold the same sid, because only
    // the count is raised.
    int missing = wanted.count - (place == defence.end() ? 0 : place->count);
    auto idle = ships.find(sid);
    int added = idle == ships.end() ? 0 : std::min(missing, idle->second);
    if (added <= 0)
        return;
    idle->second -= added;
    if (place == defence.end())
        defence.push_back({ sid, added, wanted.slot });
    else
        place->count += added;
    news.troops = news.defence = true;
}

int PlayerState::bestIdleShip() const
{
    // Pairs compare by attack times life first, so the higher sid wins a tie. Without a suitable
    // ship the result is 0.
    std::pair<double, int> best;
    for (auto [sid, count] : ships)
        if (const Template* ship = Catalog::shipped().find("propFactory", sid); ship && count > 0 && !isStealthShip(sid))
            best = std::max(best, { ship->fraction("attack") * ship->fraction("life"), sid });
    return best.second;
}

void PlayerState::refillDefence()
{
    if (!(options & 1 << PlayerOption::RefillDefence))
        return;
    auto placeOf = [this](const FleetState& wanted) { return std::ranges::find(defence, wanted.slot, &FleetState::slot); };
    for (const FleetState& wanted : guard) {
        auto place = placeOf(wanted);
        if (place != defence.end() && place->sid != wanted.sid) {
            // Another kind gives way only if the idle wanted ships can match its number, so the
            // swap never leaves fewer ships at the place.
            auto own = ships.find(wanted.sid);
            if (own == ships.end() || own->second < place->count)
                continue;
            // The count has to go back to the idle ships before the erase, which makes `place`
            // invalid.
            ships[place->sid] += place->count;
            defence.erase(place);
        }
        post(wanted.sid, wanted);
    }
    // Other ships fill a place of the defence until the wanted ones are back.
    for (const FleetState& wanted : guard)
        if (placeOf(wanted) == defence.end())
            post(bestIdleShip(), wanted);
    // post() leaves entries of zero behind, which are cleared once both rounds are over.
    std::erase_if(ships, [](const auto& entry) { return entry.second == 0; });
}

bool PlayerState::takeShips(const std::vector<FleetState>& fleet)
{
    // After this check the loop below cannot run short halfway through.
    if (!hasShips(fleet))
        return false;
    for (const FleetState& taken : fleet) {
        int count = taken.count;
        auto take = [&count](int& from) {
            int part = std::min(from, count);
            from -= part;
            count -= part;
        };
        // Idle ships go first and the defence gives the rest. For 10 ships with 6 idle and stacks
        // of 3 and 4, it takes 6, 3 and 1.
        take(ships[taken.sid]);
        for (FleetState& stack : defence)
            if (stack.sid == taken.sid)
                take(stack.count);
    }
    std::erase_if(ships, [](const auto& entry) { return entry.second == 0; });
    std::erase_if(defence, [](const FleetState& stack) { return stack.count == 0; });
    news.troops = news.defence = true;
    return true;
}

void PlayerState::returnShips(const std::vector<FleetState>& fleet)
{
    for (const FleetState& stack : fleet)
        if (stack.count > 0)
            ships[stack.sid] += stack.count;
    news.troops = true;
}

void PlayerState::damageShips(const std::map<int, int>& lost)
{
    constexpr int torpedoShare = 5; // one in so many repairable ships was hit by a torpedo
    int rate = Catalog::shipped().find("islandFactory", 1)->at("repairRate", commandLevel());
    for (auto [sid, count] : lost) {
        // Rounds up, so one lost ship can still be repaired at any rate above zero. Of 50 lost at
        // a rate of 30, 15 are repairable: 3 go to the torpedoed ones and 12 to the damaged ones.
        int repairable = (count * rate + 99) / 100;
        if (int hit = repairable / torpedoShare; hit > 0)
            torpedoedShips[sid] += hit;
        if (int rest = repairable - repairable / torpedoShare; rest > 0)
            damagedShips[sid] += rest;
    }
    news.damagedShips = true;
}

bool PlayerState::isStealthShip(int sid)
{
    const Template* ship = Catalog::shipped().find("propFactory", sid);
    return ship && ship->kind == "ship" && ship->number("type") == ShipType::Stealth;
}

VoyageState* PlayerState::findVoyage(int id)
{
    // The pointer leads into `voyages` itself, so it is good only while that element stays in
    // place.
    auto found = std::ranges::find(voyages, id, &VoyageState::id);
    return found == voyages.end() ? nullptr : &*found;
}

} // namespace practice
