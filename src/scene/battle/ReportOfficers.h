#pragma once

#include "engine/base/Values.h"
#include "engine/scene/Node.h"

#include <string>

// The officers of one side in a battle report, where they stood. A tap shows what each of them can do.
engine::Ref<engine::Node> createReportOfficers(const std::string& side, const engine::Array& officers);
