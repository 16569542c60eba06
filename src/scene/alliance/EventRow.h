#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// A row of a log: what has happened and when. With replay, a button plays the fight again.
engine::Ref<engine::Node> createEventRow(const std::string& sentence, int time, std::function<void()> replay = {});
