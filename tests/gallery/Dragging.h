#pragma once

#include <string>

// Drags each list and map that shows and is longer than its room. What doesn't move; empty where all do.
std::string whatCannotBeDragged();
