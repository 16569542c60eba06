#pragma once

#include <string>
#include <string_view>

// Replaces control characters, such as line breaks, and the two characters "\n" by spaces.
std::string onOneLine(std::string_view text);
