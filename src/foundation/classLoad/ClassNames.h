#pragma once

#include <string_view>
#include <vector>

// The names of all classes that ClassLoader knows, sorted.
std::vector<std::string_view> classNames();
