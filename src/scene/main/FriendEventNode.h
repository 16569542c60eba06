#pragma once

#include "scene/main/ShortcutNode.h"

// That friends ask for something, or have told something that the player hasn't looked at yet.
class FriendEventNode : public ShortcutNode {
public:
    bool init() override { return ShortcutNode::init("friend_event_mainscene_node.ccbi"); }
    void link() override;
    void show() override;
};
