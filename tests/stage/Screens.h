#pragma once

#include <string>
#include <vector>

// The names of all screens that openScreen can open, except those of the login and the tutorial.
const std::vector<std::string>& screensByName();
