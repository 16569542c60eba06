#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"

#include <algorithm>
#include <vector>

namespace practice {

// A player's place in a ranking: the highest count leads, and of two equal counts the earlier one.
struct TimedPlace {
    const PlayerState* player;
    int count;
    int at; // when the player reached the count
};

// Ranks all players whose count isn't 0.
template <class PlaceOf> std::vector<TimedPlace> timedRanking(const RealmState& realm, PlaceOf placeOf)
{
    std::vector<TimedPlace> ranked;
    for (const PlayerState* player : realm.everybody())
        if (TimedPlace place = placeOf(*player); place.count > 0)
            ranked.push_back(place);
    std::ranges::stable_sort(ranked, [](const TimedPlace& one, const TimedPlace& other) {
        return one.count == other.count ? one.at < other.at : one.count > other.count;
    });
    return ranked;
}

// The player's rank from 1. 0 if the player isn't ranked, or if the rank is too high for the byte in which it is sent.
inline int rankIn(const std::vector<TimedPlace>& ranked, const PlayerState& player)
{
    constexpr int highest = 255;
    const int rank = placeAmong(ranked, player.id, [](const TimedPlace& place) { return place.player->id; });
    return rank > highest ? 0 : rank;
}

} // namespace practice
