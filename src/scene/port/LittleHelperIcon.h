#pragma once

#include "engine/scene/Node.h"

// The icon that opens the little helper's screen, in the port and on the island.
class LittleHelperIcon : public engine::Node {
public:
    static engine::Ref<LittleHelperIcon> create() { return engine::createNode<LittleHelperIcon>(); }
    bool init() override;
    void flush();

    static bool isSwitchedOn(); // by the player, in the game's options
    static bool isWanted(); // whether the player has finished the tutorial and not switched the little helper off
};
