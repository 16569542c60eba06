#pragma once

// Small types that many areas keep, send or give, and helpers for lists and maps of them

#include "client/IoBuffer.h"
#include "common/RewardType.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <iterator>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

// A message that the game hasn't asked for, and the client port that hears it
struct Push {
    int clientPort = 0;
    client::IoBuffer payload;
};

// Makes a push whose first byte tells the game what the push is about.
template <class Write> Push pushOf(int clientPort, int type, Write write)
{
    Push push { clientPort };
    push.payload.writeByte(type);
    write(push.payload);
    return push;
}

// Writes the length of a list, then its entries. Where the length doesn't fit into its number, the rest of the list is
// left out, or the game would misread all that follows.
template <class List, class Write>
void writeList(client::IoBuffer& buffer, void (client::IoBuffer::*writeCount)(int), const List& list, Write write)
{
    constexpr int inAByte = 0xFF, inAShort = 0x7FFF;
    const int most = writeCount == &client::IoBuffer::writeByte ? inAByte : inAShort;
    int left = static_cast<int>(std::min<std::size_t>(std::size(list), static_cast<std::size_t>(most)));
    (buffer.*writeCount)(left);
    for (auto item = std::begin(list); left > 0; ++item, --left)
        write(*item);
}

// What a map has under this key; where it has nothing, 0 or an empty value.
template <class Map> typename Map::mapped_type entryOf(const Map& map, const typename Map::key_type& key)
{
    auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type {} : found->second;
}

// The place of an entry in a ranking, from 1; 0 where it has none.
template <class Ranking, class Value, class Projection = std::identity>
int placeAmong(const Ranking& ranking, const Value& value, Projection projection = {})
{
    auto found = std::ranges::find(ranking, value, projection);
    return found == std::end(ranking) ? 0 : static_cast<int>(found - std::begin(ranking)) + 1;
}

// Writes bytes as hexadecimal digits, since the players' file can't hold bytes.
std::string digitsOf(std::string_view bytes);
std::string bytesOf(std::string_view digits);

// Version of the format in which the server writes reports and their rewards
inline constexpr int reportVersion = 5;

struct FleetState {
    int sid = 0;
    int count = 0;
    int slot = 0;
    bool operator==(const FleetState&) const = default;
};

void writeFleets(client::IoBuffer& buffer, const std::vector<FleetState>& fleets);

struct TaskState {
    int sid = 0;
    bool isFinished = false;
    int have = 0;
    int want = 0;
};

// A place on the world map that a player has noted.
struct BookmarkState {
    int cell = 0;
    std::string name;
    int type = 0;
};

struct RewardState {
    int type = 0; // a value of RewardType
    std::int64_t amount = 0;
    int sid = 0;
    bool isRaised = false; // whether the month card has raised this reward, which is experience
};

// Reads rewards from a text such as "5,5000:8,2051,1": type and amount, with a sid between them where the type needs
// one.
std::vector<RewardState> rewardsIn(const std::string& text);
void writeRewards(client::IoBuffer& buffer, const std::vector<RewardState>& rewards);

} // namespace practice
