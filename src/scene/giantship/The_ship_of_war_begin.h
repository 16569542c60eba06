#pragma once

#include "game/giantship/The_ship_of_war_skill.h"
#include "scene/PopupScreen.h"

// A popup before a challenge, in which the player can buy four things that help him
class The_ship_of_war_begin : public PopupScreen {
public:
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void clickProp(int prop);
    void flushNode();
    void memorySkill();
    void beginChallenge();
    static void showInfo();

    The_ship_of_war_skill m_shown; // the player's choice as the popup shows it
};
