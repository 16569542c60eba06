#pragma once

#include "engine/scene/Node.h"
#include "sample/officer/OfficerFormation.h"

// Makes the chart on which a formation's officers stand. Officers whom the player doesn't have are grey. A tap on an officer
// tells more about him.
engine::Ref<engine::Node> createFormationChart(const OfficerFormation& formation);
