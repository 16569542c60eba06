#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "game/alliance/JoinRules.h"
#include "scene/GameScreen.h"

// Where an officer sets who joins his alliance: those whom officers accept, or at once whoever is strong enough.
class JoinRulesPane : public GameScreen<engine::Node>, public engine::SelectorResolver, public TextInputDelegate {
public:
    static engine::Ref<JoinRulesPane> create() { return engine::createNode<JoinRulesPane>(); }
    bool init() override;
    void onExit() override;
    // What the alliance has, in place of what isn't saved
    void reset();

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void textChange(TextInputBox* box) override;
    void change(engine::Object* source, int code) override;

private:
    engine::Ref<TextInputBox> addBox(int place);
    void show();
    void choose(bool isAutomatic);
    void toggle(bool& condition);
    void save();

    engine::Ref<engine::Node> m_root;
    engine::Ref<TextInputBox> m_level;
    engine::Ref<TextInputBox> m_power;
    JoinRules m_rules; // as the player has chosen them
    JoinRules m_taken; // those of the alliance
    int m_allianceId = 0;
};
