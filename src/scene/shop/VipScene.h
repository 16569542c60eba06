#pragma once

#include "engine/base/Callback.h"
#include "scene/PagedScreen.h"

// Lists what the player's VIP level and all higher ones bring.
class VipScene : public PagedScreen, public ScrollViewContentProducer {
public:
    // Opens the screen. Its button calls buyVip, which opens the gem store.
    static void open(engine::Callback<> buyVip);
    using PagedScreen::init;
    bool init(engine::Callback<> buyVip);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* line) override;

private:
    void buyVip();
    void showLevel(engine::Node& panel);

    engine::Callback<> m_buyVip;
};
