#pragma once

#include "scene/PagedScreen.h"

// The invitation to the game, and three ways to send it to friends.
class SharedGameToFriend : public PagedScreen {
public:
    static engine::Ref<SharedGameToFriend> create() { return engine::createNode<SharedGameToFriend>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
};
