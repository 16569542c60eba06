#pragma once

#include "scene/main/ShortcutNode.h"

// That friends ask for something. It stays, also once all is answered, until the player has looked.
class FriendEventNode : public ShortcutNode {
public:
    bool init() override { return ShortcutNode::init("friend_event_mainscene_node.ccbi"); }
    void link() override;
    void show() override;
};
