#pragma once

#include "engine/widget/MenuItem.h"

#include <string>
#include <vector>

// All visible buttons that react to taps, from back to front. Something else may still cover them.
std::vector<engine::Weak<engine::MenuItem>> buttonsOnScreen();
engine::Point centreOf(const engine::MenuItem& item);
std::string captionOf(const engine::Node& node); // the first text inside the node
std::string nameOfClass(const engine::Node& node);
