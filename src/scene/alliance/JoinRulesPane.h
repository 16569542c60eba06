#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "game/alliance/JoinRules.h"
#include "scene/GameScreen.h"

// Lets an officer choose who joins his alliance: players whom officers accept, or every player who is strong enough.
class JoinRulesPane : public GameScreen<engine::Node>, public engine::SelectorResolver, public TextInputDelegate {
public:
    static engine::Ref<JoinRulesPane> create() { return engine::createNode<JoinRulesPane>(); }
    bool init() override;
    void onExit() override;
    // Shows the rules that the alliance has, and drops what the player hasn't saved.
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
    JoinRules m_rules; // the rules as the player has chosen them
    JoinRules m_taken; // the alliance's rules when the pane last showed them
    int m_allianceId = 0;
};
