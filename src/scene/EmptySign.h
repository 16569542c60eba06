#pragma once

#include "engine/scene/Node.h"

#include <string>

// Makes a picture with a text that says why a list is empty, to stand in the place of its rows.
engine::Ref<engine::Node> createEmptySign(const std::string& textKey);
engine::Ref<engine::Node> addEmptySign(engine::Node& parent, const std::string& textKey, engine::Point place);
