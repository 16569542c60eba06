#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// A spy in the frame of his rank, 110 points wide; in grey while the player doesn't have him.
engine::Ref<engine::Node> createSpyPortrait(const spyInfo& spy);
