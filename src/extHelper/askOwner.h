#pragma once

#include <functional>
#include <string>

// Asks the device's owner on behalf of what stands in for a store or a social network here. Only his yes is answered,
// which needs no asking where there is no screen.
void askOwner(const std::string& question, std::function<void()> yes);
