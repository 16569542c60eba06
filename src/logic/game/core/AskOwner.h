#pragma once

#include <functional>
#include <string>

// Asks the device's owner whether the stand-in for a store or a social network may go on. Calls yes if he agrees, or at
// once if the program runs without a screen. Otherwise nothing is called.
void askOwner(const std::string& question, std::function<void()> yes);
