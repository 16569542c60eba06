#pragma once

#include "scene/PopupScreen.h"

// Before a challenge: four things help the player in it, for gems.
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
