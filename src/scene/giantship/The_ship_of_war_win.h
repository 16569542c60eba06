#pragma once

#include "game/giantship/The_ship_of_war_data.h"
#include "scene/PopupScreen.h"

// The result of a challenge. It can't be closed at once, because the player may still be tapping.
class The_ship_of_war_win : public PopupScreen {
public:
    static engine::Ref<The_ship_of_war_win> create(const The_ship_of_war_data& challenge, engine::Callback<> closed)
    {
        return engine::createNode<The_ship_of_war_win>(challenge, std::move(closed));
    }
    using PopupScreen::init;
    bool init(const The_ship_of_war_data& challenge, engine::Callback<> closed);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void keyBackSingleClicked() override { leave(); }
    void leave();

private:
    void delayCloseWinNode();

    engine::Callback<> m_closed;
};
