#pragma once

#include <string>
#include <vector>

// All that openScreen can open, but for those of the login and the tutorial.
const std::vector<std::string>& screensByName();
