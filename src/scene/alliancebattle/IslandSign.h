#pragma once

#include "engine/scene/Node.h"

#include <string>

class AllianceIsland;

// The name plate of an island on the chart: its holder's, or its own while it is free. The middle of its top edge lies at the
// origin.
engine::Ref<engine::Node> createIslandSign(const AllianceIsland& island, const std::string& holder);
