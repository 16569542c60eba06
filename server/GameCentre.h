#pragma once

#include <optional>
#include <string>

namespace practice {

// The service that every client asks before it knows a game server.
std::optional<std::string> answerGameCentre(const std::string& path, const std::string& form);

} // namespace practice
