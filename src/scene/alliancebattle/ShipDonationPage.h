/*
 * The page for giving the player's own ships to his alliance, with a chooser for kind and count
 * above a panel that tells the stock.
 */
#pragma once

#include "scene/GameScreen.h"
#include "scene/fleet/ShipChooser.h"

class ShipDonationPage : public GameScreen<engine::Node> {
public:
    static engine::Ref<ShipDonationPage> create(engine::Size size) { return engine::createNode<ShipDonationPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;

private:
    void tellStock(int sid);
    void isDonate();

    engine::Ref<engine::Node> m_panel;
    engine::Ref<ShipChooser> m_ships;
};
