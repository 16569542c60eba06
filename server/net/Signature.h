#pragma once

#include <string_view>

namespace practice {

// Whether a request comes from the game, which signs what it says with a key that the server knows, too.
bool isSigned(std::string_view text, std::string_view signature);

} // namespace practice
