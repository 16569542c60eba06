#pragma once

#include "scene/PopupScreen.h"
#include "scene/ship/WarehousePage.h"

// A popup in which the player chooses all things of a tier for sale, or none of them
class TierChoice : public PopupScreen {
public:
    static engine::Ref<TierChoice> create(WarehousePage* page) { return engine::createNode<TierChoice>(page); }
    bool init(WarehousePage* page);
    using PopupScreen::init;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void flush();

    engine::Weak<WarehousePage> m_page;
};
