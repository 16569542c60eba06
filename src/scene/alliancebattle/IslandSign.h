#pragma once

#include "engine/scene/Node.h"

#include <string>

class AllianceIsland;

// An island's name plate on the chart. It shows the alliance that holds the island, or the island's own name while nobody does.
// The middle of the plate's top edge lies at the origin.
engine::Ref<engine::Node> createIslandSign(const AllianceIsland& island, const std::string& holder);
