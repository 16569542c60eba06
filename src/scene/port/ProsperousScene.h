#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// How well the port thrives, what that is worth now and on the next level, and the way back to the full value for gems.
class ProsperousScene : public GameScreen<>, public engine::SelectorResolver {
public:
    static engine::Ref<ProsperousScene> create() { return engine::createNode<ProsperousScene>(); }
    bool init() override;
    void keyBackSingleClicked() override { close(); }
    void change(engine::Object* source, int code) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    static float getShare(); // of the most, in percent
    static engine::Color3 getColor();

private:
    void flushScene();
    void addProsperous();
    void close();

    engine::Ref<engine::Node> m_panel;
    engine::Ref<engine::ProgressBar> m_bar;
    bool m_isClosing = false;
};
