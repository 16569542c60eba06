#pragma once

#include "scene/main/ShortcutNode.h"

// Shows that friends ask for something, or have told something that the player hasn't looked at yet.
class FriendEventNode : public ShortcutNode {
public:
    bool init() override;
    void link() override;
    void show() override;

protected:
    void onTimer() override;

private:
    int m_count = 0; // number of requests and news that the button shows
};
