#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/layout/SelectorResolver.h"
#include "game/boss/PersonalBossInfo.h"
#include "scene/GameScreen.h"

// The boss itself: how it fares, what the player's own damage has opened, and the buttons to strike it.
class PersonalBossPage : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    // Who attacks without a formation is sent to choose one.
    using ChooseFleet = engine::Callback<>;
    static engine::Ref<PersonalBossPage> create(ChooseFleet chooseFleet)
    {
        return engine::createNode<PersonalBossPage>(std::move(chooseFleet));
    }
    using GameScreen::init;
    bool init(ChooseFleet chooseFleet);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    // Null while the server is asked for it anew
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

    ChooseFleet m_chooseFleet;
    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::ProgressBar> m_blood;
};
