#pragma once

#include <string_view>

namespace practice {

// Whether a text comes from the game, which signs texts with a key that the server knows, too.
bool isSigned(std::string_view text, std::string_view signature);

} // namespace practice
