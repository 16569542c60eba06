/*
 * Declares a popup that asks for the points of a die and reports them through a callback.
 */
#pragma once

#include "scene/PopupScreen.h"

class GoldDiceChooser : public PopupScreen {
public:
    using Choice = engine::Callback<int>;

    static engine::Ref<GoldDiceChooser> create(const Choice& chosen) { return engine::createNode<GoldDiceChooser>(chosen); }
    using PopupScreen::init;
    bool init(const Choice& chosen);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void selectedPoints(engine::Object* die);
    void selected_sure();

    Choice m_chosen;
    /* Stands if the player confirms without tapping a die. */
    int m_points = 1;
};
