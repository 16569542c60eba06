#pragma once

#include "engine/base/Values.h"
#include "engine/scene/Node.h"

#include <string>

// Shows the officers of one side in a battle report, each at his place in the fleet. A tap on an officer opens his details.
engine::Ref<engine::Node> createReportOfficers(const std::string& side, const engine::Array& officers);
