#pragma once

#include "server/Area.h"

#include <cstddef>

namespace practice {

// Players of the list who still have an account.
std::size_t countThere(const PlayerState& player, const std::set<int>& list);
// How many greetings a player can send to friends in a day, and how many of theirs he can take.
inline constexpr int mostPowerADay = 10;

extern const AreaPart<PlayerState> playersFriends;
void writeRequests(const PlayerState& player, client::IoBuffer& buffer, int now);
void tellFriends(PlayerState& player, std::vector<Push>& pushes, int now);
void writeFriends(const PlayerState& player, client::IoBuffer& buffer);
Push friendsPush(const PlayerState& player);
void addEvent(PlayerState& player, int type, const PlayerState& from, int now);
void forgetFriend(PlayerState& player, int id);
void leaveAllLists(RealmState& realm, const PlayerState& player, int now);
// Proposes new friends: players of about the same level.
std::vector<const PlayerState*> recommended(const PlayerState& player);
bool isAnsweredByServer(const PlayerState& player);
void answerAsServer(PlayerState& player, int id, int now);

} // namespace practice
