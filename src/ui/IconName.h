#pragma once

#include "engine/scene/Node.h"

#include <string>

// Writes what a button is called over its lower edge; a long name gets smaller.
void nameIcon(engine::Node& button, engine::Point middle, const std::string& name, float room = 92);
