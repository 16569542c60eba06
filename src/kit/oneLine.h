#pragma once

#include <string>
#include <string_view>

// The text with spaces where it has control characters, such as line breaks, or "\n" written out.
std::string onOneLine(std::string_view text);
