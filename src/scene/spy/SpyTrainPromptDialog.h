#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/spy/SpyOrder.h"

// Before the first training: it can't be taken back for nothing. Later ones begin at once.
class SpyTrainPromptDialog : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void sureTrain();

    engine::Ref<SpyOrder> m_order; // with the training
};
