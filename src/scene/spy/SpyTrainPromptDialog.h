#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

// A question before the player's very first training, since it costs gems to undo one. Later trainings begin at once.
class SpyTrainPromptDialog : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void sureTrain();

    engine::Ref<SpyOrder> m_order;
};
