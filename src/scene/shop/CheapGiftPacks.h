#pragma once

#include "scene/PopupScreen.h"

// Shows what is in the gift pack that is on offer, and its price.
class CheapGiftPacks : public PopupScreen {
public:
    static engine::Ref<CheapGiftPacks> create() { return engine::createNode<CheapGiftPacks>(); }
    bool init() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int sid) override;

private:
    void showContents(int sid);
};
