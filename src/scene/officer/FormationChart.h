#pragma once

#include "engine/scene/Node.h"
#include "sample/officer/OfficerFormation.h"

// The chart on which a formation's officers stand. Those whom the player still lacks are grey; a tap tells who they are.
engine::Ref<engine::Node> createFormationChart(const OfficerFormation& formation);
