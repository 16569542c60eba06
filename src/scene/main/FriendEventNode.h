#pragma once

#include "scene/main/ShortcutNode.h"

// Shows that somebody asks for help or friendship, or that a friendship has changed since the player last looked.
class FriendEventNode : public ShortcutNode {
public:
    bool init() override;
    void link() override;
    void show() override;

protected:
    void onTimer() override;

private:
    int m_count = 0; // number of requests that the button shows
};
