#pragma once

#include "engine/draw/ProgressBar.h"
#include "scene/PopupScreen.h"

// Shows the port's prosperity, its bonuses on this level and the next, and sells the missing prosperity for gems.
class ProsperousScene : public PopupScreen {
public:
    static engine::Ref<ProsperousScene> create() { return engine::createNode<ProsperousScene>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    static float getShare(); // the port's prosperity in percent of its limit
    static engine::Color3 getColor(float share = getShare());

private:
    void flushScene();
    void addProsperous();

    engine::Ref<engine::ProgressBar> m_bar;
};
