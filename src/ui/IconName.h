#pragma once

#include "engine/scene/Node.h"

#include <string>

// Writes what a round button is called over its lower edge.
void nameIcon(engine::Node& button, engine::Point middle, const std::string& name);
