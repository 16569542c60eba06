#pragma once

// Invented players, so that rankings, chats and alliances are full of people with a card and an island. Everything
// about a stranger follows from his number. `RealmState::find` and `everybody` return strangers, too. Once something
// happens to a stranger (RealmState::changeable), the server keeps him like any other player. Strangers talk to each other,
// answer players who talk to them, and go offline for a while after some whispers. `say` in chat/ChatState.h lets
// anybody say or show something.

#include "server/World.h"

namespace practice {

inline constexpr int strangerCount = 300; // how many strangers live on each game server
inline constexpr const char* knownStrangers = "@strangers@"; // The account of strangers whom players have met. Nobody can log in with it.
inline constexpr int strangerIds = 7001;

constexpr int strangerId(std::size_t realm, int number) { return strangerIds + static_cast<int>(realm) * strangerCount + number; }

// The name of the stranger with this number. No two strangers have the same one.
std::string strangersName(int number);

// The first numbers for the names of captains from other servers. Each contest has its own captains.
enum ForeignNames { OnLadder = strangerCount, InServerWar = OnLadder + 120, InTournament = InServerWar + strangerCount };

void addStrangers(World& world);

} // namespace practice
