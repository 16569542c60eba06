#pragma once

#include "scene/social/PlayerListPane.h"

// The players whom the player has blocked. He can look at them and let them speak again.
class BlackListPane : public PlayerListPane {
public:
    static engine::Ref<BlackListPane> create() { return engine::createNode<BlackListPane>(); }
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* player) override;
    void changeO(engine::Object* source, int code, engine::Object* name) override;

protected:
    void flush() override;
};
