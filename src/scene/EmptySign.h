#pragma once

#include "engine/scene/Node.h"

#include <string>

// Says in the place of a list's rows why there are none.
engine::Ref<engine::Node> createEmptySign(const std::string& textKey);
engine::Ref<engine::Node> addEmptySign(engine::Node& parent, const std::string& textKey, engine::Point place);
