#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"

#include <algorithm>
#include <vector>

namespace practice {

// Who has most of something leads, and among equals whoever had it first.
struct TimedPlace {
    const PlayerState* player;
    int count;
    int at; // since when
};

// Of all who have any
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

// 0 where he isn't among them, or so far behind that a byte can't tell it
inline int rankIn(const std::vector<TimedPlace>& ranked, const PlayerState& player)
{
    constexpr int highest = 255;
    auto own = std::ranges::find(ranked, player.id, [](const TimedPlace& place) { return place.player->id; });
    const auto rank = static_cast<int>(own - ranked.begin()) + 1;
    return own == ranked.end() || rank > highest ? 0 : rank;
}

} // namespace practice
