#pragma once

#include <string>

// Drags each visible list and map that is longer than its room. Returns the name of the first one that doesn't move, or
// an empty text.
std::string whatCannotBeDragged();
