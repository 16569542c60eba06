#pragma once

// Neighbours are players whom the server has invented at its start. While nobody plays them, the server lets them
// defend their homes and answer attacks.

#include "server/World.h"

#include <optional>

namespace practice {

// Adds a new player. The weakest neighbour writes him a letter that tells where the neighbour lives.
PlayerState& addNewcomer(World& world, Account& account, std::size_t realm, const std::string& name);
bool isLeftToServer(const World& world, std::size_t realm, const PlayerState& player);
// Replaces the neighbour's lost ships. Of each of his strongest kinds, up to half of the ships become the defence.
void muster(PlayerState& neighbour);
// The fleet that answers an attack, taken from the neighbour's port: as many ships as have attacked, or fewer. Nothing if he has none left.
std::optional<VoyageState> revenge(PlayerState& neighbour, const VoyageState& attack);

} // namespace practice
