#pragma once

#include "engine/scene/Node.h"

#include <string>

// Writes a button's name over its lower edge. A name that is wider than room is scaled down.
void nameIcon(engine::Node& button, engine::Point middle, const std::string& name, float room = 92);
