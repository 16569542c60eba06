#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <utility>
#include <vector>

// Writes a text whose parts have colours of their own into an empty place of a layout. The text lies at the place's
// anchor point, and is wrapped at the place's width if it has one.
void setColoredText(engine::Node& place, int fontSize, const std::vector<std::pair<std::string, engine::Color3>>& parts);
