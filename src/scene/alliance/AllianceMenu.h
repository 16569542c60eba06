#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// Buttons for all that an alliance does together. Some open from a certain level of the alliance on; a mark shows where
// something waits for the player.
class AllianceMenu : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static engine::Ref<AllianceMenu> create() { return engine::createNode<AllianceMenu>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    static bool isAnythingWaiting();

private:
    struct Door;
    static const Door doors[];

    static bool isMarked(const Door& door);
    void fill();

    engine::Ref<engine::Node> m_root;
};
