#pragma once

// Neighbours are players whom the server has invented at its start. While nobody plays them, the server lets them
// defend their homes and answer attacks.

#include "server/World.h"

#include <optional>

namespace practice {

// Adds a new player. The weakest neighbour writes him a letter that tells where the neighbour lives.
PlayerState& addNewcomer(World& world, Account& account, std::size_t realm, const std::string& name);
bool isLeftToServer(const World& world, std::size_t realm, const PlayerState& player);
// Replaces the neighbour's lost ships, and leaves half of his ships in port as the defence.
void muster(PlayerState& neighbour);
// Sends back as many ships as have attacked, and takes them from the neighbour's port. Nothing if he has none left.
std::optional<VoyageState> revenge(PlayerState& neighbour, const VoyageState& attack);

} // namespace practice
