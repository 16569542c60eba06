#pragma once

#include "scene/main/CountdownNode.h"

// Counts down how long the player's spies harm the port that he looks at. A tap explains what they do.
class SpyDestructionNodeCopy : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("spy_destructionNode.ccbi"); }
    void link() override;
    bool isConcernedBy(int event) const override;

protected:
    int getEndTime() const override;
};

class SpyTorpedoNodeCopy : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("spy_torpedoNode.ccbi"); }
    void link() override;
    bool isConcernedBy(int event) const override;

protected:
    int getEndTime() const override;
};

// Counts down until the last harm by other players' spies to the player's own port is over. A tap lists what they do.
class debuffNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("debuffNode.ccbi"); }
    void link() override;

protected:
    int getEndTime() const override;
};
