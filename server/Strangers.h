#pragma once

// Invented players, so that rankings, chats and alliances are full of people who have a card and an island. All that they are
// follows from their numbers. `realm.find` and `everybody` have them, too; whoever is met (RealmState::meet) is kept, as a player like
// others, whom the server plays. Rankings, chats and alliances take theirs from here. They talk among themselves, answer whoever talks
// to them, and after some whispers go offline for a while; `say` of chat/ChatState.h lets anybody say or show something.

#include "server/World.h"

namespace practice {

inline constexpr int strangerCount = 300; // on each game server
inline constexpr const char* knownStrangers = "@strangers@"; // the account of those who have been met. Nobody can log in there.
inline constexpr int strangerIds = 7001;

constexpr int strangerId(std::size_t realm, int number) { return strangerIds + static_cast<int>(realm) * strangerCount + number; }

// As players call themselves. No two of them are the same.
std::string strangersName(int number);

// From which number on the captains of other servers have theirs. Those whom one contest knows aren't known to the others.
enum ForeignNames { OnLadder = strangerCount, InServerWar = OnLadder + 120, InTournament = InServerWar + strangerCount };

void addStrangers(World& world);

} // namespace practice
