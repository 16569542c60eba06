#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

// Ships of one kind that a member has given
struct ShipGiftState {
    int playerId = 0;
    int at = 0;
    int sid = 0;
    int count = 0;
};

struct YardOrderState {
    int sid = 0;
    int count = 0;
    int seconds = 0;
    int endsAt = 0;
};

// What an alliance has for the battle over the islands
struct NavyState {
    static constexpr int most = 60000; // ships of one kind

    int countOf(int sid) const; // with the garrison
    int countAll() const; // without it
    void add(int sid, int count);
    // False, and nothing changes, where there are too few.
    bool take(int sid, int count);

    std::map<int, int> ships; // numbers by sid
    std::map<int, YardOrderState> orders; // by yard: 1 refits, 2 makes flagships
    std::vector<FleetState> garrison; // of the island that it holds
    bool refillsGarrison = true;
    int strength = 0; // percent more or less
    int sailsAt = 0; // when it looks for an island next
    std::vector<ShipGiftState> gifts; // the newest first
    std::map<int, std::map<int, int>> given; // all of it: numbers by player and sid
};

template <class Archive> void fields(ShipGiftState& gift, Archive field)
{
    field("player", gift.playerId);
    field("at", gift.at);
    field("sid", gift.sid);
    field("count", gift.count);
}

template <class Archive> void fields(YardOrderState& order, Archive field)
{
    field("sid", order.sid);
    field("count", order.count);
    field("seconds", order.seconds);
    field("endsAt", order.endsAt);
}

template <class Archive> void fields(NavyState& navy, Archive field)
{
    field("ships", navy.ships);
    field("orders", navy.orders);
    field("garrison", navy.garrison);
    field("refillsGarrison", navy.refillsGarrison);
    field("strength", navy.strength);
    field("sailsAt", navy.sailsAt);
    field("gifts", navy.gifts);
    field("given", navy.given);
}

} // namespace practice
