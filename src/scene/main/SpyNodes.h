#pragma once

#include "scene/main/CountdownNode.h"

// What the player's spies do to the port that he looks at. A tap explains it.

class SpyDestructionNodeCopy : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("spy_destructionNode.ccbi"); }
    void link() override;
    void change(engine::Object* source, int code) override;

protected:
    int getEndTime() const override;
    bool isOffered() const override { return getSecondsLeft() >= 1; }
};

class SpyTorpedoNodeCopy : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("spy_torpedoNode.ccbi"); }
    void link() override;
    void change(engine::Object* source, int code) override;

protected:
    int getEndTime() const override;
    bool isOffered() const override { return getSecondsLeft() >= 1; }
};

// What others' spies do to the player's own port, until the last of it is over. A tap lists it.
class debuffNode : public CountdownNode {
public:
    bool init() override { return ShortcutNode::init("debuffNode.ccbi"); }
    void link() override;

protected:
    int getEndTime() const override;
    bool isOffered() const override { return getSecondsLeft() >= 1; }
};
