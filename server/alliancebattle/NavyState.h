#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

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

// An alliance's ships, yards and garrison for the battle over the islands
struct NavyState {

    int countOf(int sid) const; // counts the ships of the garrison, too
    int countAll() const; // counts all ships but those of the garrison
    void add(int sid, int count);
    // Removes ships from the pool. If there are too few, it returns false and removes none.
    bool take(int sid, int count);

    std::map<int, int> ships; // the alliance's ships outside the garrison: numbers by sid
    std::map<int, YardOrderState> orders; // by yard: 1 refits, 2 makes flagships
    std::vector<FleetState> garrison; // ships on the island that the alliance holds
    bool refillsGarrison = true;
    int strength = 0; // percent added to the ships' attack; the alliance's own failed attacks lower it, even below 0
    int sailsAt = 0; // from when on the server may send the fleet, if players lead the alliance
    std::vector<ShipGiftState> gifts; // the newest first
    std::map<int, std::map<int, int>> given; // all ships that members have ever given: numbers by player id and sid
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
