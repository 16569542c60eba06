#pragma once

#include "scene/PopupScreen.h"

// A popup before a challenge, in which the player can buy four things that help him
class The_ship_of_war_begin : public PopupScreen {
public:
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void clickProp(int prop);
    void flushNode();
    void memorySkill();
    void beginChallenge();
    static void showInfo();
};
