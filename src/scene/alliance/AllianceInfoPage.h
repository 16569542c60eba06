#pragma once

#include "decor/TextInputBox.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

// What the player's alliance is, what it tells its members, and the menu of all that they do together.
class AllianceInfoPage : public GameScreen<>, public engine::SelectorResolver {
public:
    static engine::Ref<AllianceInfoPage> create() { return engine::createNode<AllianceInfoPage>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void show();
    void showBanner();
    void showNotice();
    void chooseBanner();

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::ProgressBar> m_exp;
    engine::Ref<TextInputBox> m_notice;
};
