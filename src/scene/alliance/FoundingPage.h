/*
 * Declares the page for founding an alliance, which is both a screen that is told of changes and
 * the resolver for its own layout's buttons.
 */
#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

class FoundingPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static engine::Ref<FoundingPage> create(engine::Size size) { return engine::createNode<FoundingPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    /* Can be static because the drawn sids go into Global, not into the page. */
    static void drawLots();
    void showBanner();
    void startCreateAlliance();

    engine::Ref<engine::Node> m_root;
    engine::Ref<TextInputBox> m_nameInputBox;
};
