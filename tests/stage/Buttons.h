#pragma once

#include "engine/widget/MenuItem.h"

#include <string>
#include <vector>

// What a finger could tap now, from back to front. Something may lie above it.
std::vector<engine::Weak<engine::MenuItem>> buttonsOnScreen();
engine::Point centreOf(const engine::MenuItem& item);
std::string captionOf(const engine::Node& node); // the first text in it
std::string nameOfClass(const engine::Node& node);
