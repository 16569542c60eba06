#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// A row of a log: what has happened and when, with a button where it can be watched again.
engine::Ref<engine::Node> createEventRow(const std::string& sentence, int time, std::function<void()> replay = {});
