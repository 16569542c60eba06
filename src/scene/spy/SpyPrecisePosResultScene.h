#pragma once

#include "game/core/Openable.h"
#include "game/map/TargetInfo.h"
#include "scene/PopupScreen.h"

// Tells where the player lives whom a spy has looked for. Opens with that player's TargetInfo.
class SpyPrecisePosResultScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    engine::Ref<TargetInfo> m_found;
};
