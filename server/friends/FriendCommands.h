#pragma once

// What the commands about friends and the area itself share.

#include "server/Area.h"

#include <cstddef>

namespace practice {

inline constexpr std::size_t mostFriends = 30; // also on the black list
std::size_t countThere(const PlayerState& player, const std::set<int>& list); // without those who are gone
inline constexpr int mostPowerADay = 10; // that a player sends, and that he takes

extern const AreaPart<PlayerState> playersFriends;
void writeRequests(const PlayerState& player, client::IoBuffer& buffer, int now);
void tellFriends(PlayerState& player, std::vector<Push>& pushes, int now);
void writeFriends(const PlayerState& player, client::IoBuffer& buffer);
Push friendsPush(const PlayerState& player);
void addEvent(PlayerState& player, int type, const PlayerState& from, int now);
void forgetFriend(PlayerState& player, int id);
void leaveAllLists(RealmState& realm, const PlayerState& player, int now);
// Whom the player may like: some of those who have come about as far
std::vector<const PlayerState*> recommended(const PlayerState& player);
bool isAnsweredByServer(const PlayerState& player);
void answerAsServer(PlayerState& player, int id, int now);

} // namespace practice
