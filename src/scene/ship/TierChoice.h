#pragma once

#include "scene/PopupScreen.h"
#include "scene/ship/WarehousePage.h"

// Chooses everything of a tier for sale, or nothing of it.
class TierChoice : public PopupScreen {
public:
    static engine::Ref<TierChoice> create(WarehousePage* page) { return engine::createNode<TierChoice>(page); }
    bool init(WarehousePage* page);
    using PopupScreen::init;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void flush();

    engine::Weak<WarehousePage> m_page;
};
