#pragma once

#include <string_view>
#include <vector>

// Of all that ClassLoader finds, sorted
std::vector<std::string_view> classNames();
