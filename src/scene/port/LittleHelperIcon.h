#pragma once

#include "engine/scene/Node.h"

// The way to the little helper, in the port and on the island, while the player wants it.
class LittleHelperIcon : public engine::Node {
public:
    static engine::Ref<LittleHelperIcon> create() { return engine::createNode<LittleHelperIcon>(); }
    bool init() override;
    void flush();

    static bool isWanted(); // the helper with its tips, and not before the tutorial is over
};
