#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// Returns a spy's picture in the frame of his rank, 110 points wide, and grey until the player has hired him.
engine::Ref<engine::Node> createSpyPortrait(const spyInfo& spy);
