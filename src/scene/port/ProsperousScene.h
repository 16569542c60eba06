#pragma once

#include "engine/draw/ProgressBar.h"
#include "scene/PopupScreen.h"

// How well the port thrives, what that is worth now and on the next level, and the way back to the full value for gems.
class ProsperousScene : public PopupScreen {
public:
    static engine::Ref<ProsperousScene> create() { return engine::createNode<ProsperousScene>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    static float getShare(); // of the most, in percent
    static engine::Color3 getColor(float share = getShare());

private:
    void flushScene();
    void addProsperous();

    engine::Ref<engine::ProgressBar> m_bar;
};
