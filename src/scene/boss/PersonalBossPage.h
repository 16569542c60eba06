#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "game/boss/PersonalBossInfo.h"
#include "scene/GameScreen.h"

// The page with the boss itself: its life, the chests that the player's damage opens, and the buttons to strike it
class PersonalBossPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static engine::Ref<PersonalBossPage> create() { return engine::createNode<PersonalBossPage>(); }
    bool init() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    static PersonalBossInfo* boss();

    void flush();
    void flushBlood(const PersonalBossInfo& boss) const;
    void flushBoxes(const PersonalBossInfo& boss) const;
    void flushHelp(const PersonalBossInfo& boss) const;
    void tick();

    void choiceAttack() const;
    void choiceSpeedUp() const;
    void showAwardBox(int box) const;
    void clickBoss() const;

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::ProgressBar> m_blood;
};
