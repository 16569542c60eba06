#pragma once

#include <string>
#include <string_view>

// Makes a form of a name in which names that look the same are equal: without invisible characters and blanks at both
// ends, and in lower case.
std::string folded(std::string_view text);
