#pragma once

#include <optional>
#include <string>

namespace practice {

struct World;

// The service that every client asks before it knows a game server.
std::optional<std::string> answerGameCentre(World& world, const std::string& form);

} // namespace practice
