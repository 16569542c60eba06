#pragma once

#include <string>
#include <string_view>

// What two names have in common that look the same: letters and blanks that nobody sees are gone, all others small.
std::string folded(std::string_view text);
