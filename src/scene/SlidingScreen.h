#pragma once

#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// A screen that slides in from below, and out again. The back key and the button "close" close it.
class SlidingScreen : public GameScreen<>, public engine::SelectorResolver {
public:
    using GameScreen::init;
    void slideIn(int zOrder = ZOrder::pages, const NodeTranslator::Done& done = {});
    // If init() fails, the screen is let go.
    void initAndSlideIn(int zOrder = ZOrder::pages);
    virtual void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    // Draws the screen from a layout document, and keeps touches from what lies below.
    bool init(const char* document);
    using SelectorResolver::handlerNamed;
    // For a class whose base class binds buttons, too: `inherited` is what that one finds for this name.
    static engine::MenuItem::Handler handlerNamed(std::string_view name, Handlers handlers, const engine::MenuItem::Handler& inherited);

    engine::Ref<engine::Node> m_root;
};
