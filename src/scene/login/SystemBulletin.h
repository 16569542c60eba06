#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// The news of the game centre. The device draws the page itself; this screen is the frame around it. Both close when
// the player closes one of them, and when a dialog comes up.
class SystemBulletin : public GameScreen<>, public engine::SelectorResolver {
public:
    static engine::Ref<SystemBulletin> create() { return engine::createNode<SystemBulletin>(); }

    bool init() override;
    void onExit() override;
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void close() { removeFromParent(); }
};
