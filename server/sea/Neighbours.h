#pragma once

// Players who are there from the beginning. While nobody plays them, the server lets them defend their homes and answer
// attacks in kind.

#include "server/World.h"

#include <optional>

namespace practice {

// The weakest of them writes to him where he lives.
PlayerState& addNewcomer(World& world, Account& account, std::size_t realm, const std::string& name);
bool isLeftToServer(const World& world, std::size_t realm, const PlayerState& player);
// Builds anew what he has lost, and leaves half of his ships in port as the defence.
void muster(PlayerState& neighbour);
// Takes the ships for it: as many as have come. None where none are left.
std::optional<VoyageState> revenge(PlayerState& neighbour, const VoyageState& attack);

} // namespace practice
