/*
 * Reads a shared FleetChoicer that it can't change and gives the player's choice back through a
 * callback, so the panel itself puts no ships into a slot.
 */
#pragma once

#include "game/fleet/FleetChoicer.h"
#include "scene/GameScreen.h"
#include "scene/fleet/ShipChooser.h"

#include <functional>
#include <memory>

// The panel on which the player chooses ships for one slot of a fleet.
class ChoiceFleetPanel : public GameScreen<> {
public:
    using Chosen = std::function<void(int sid, int num)>;

    static engine::Ref<ChoiceFleetPanel> create(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen);
    bool init(std::shared_ptr<const FleetChoicer> choicer, Chosen chosen);
    using GameScreen::init;

    void close() { removeFromParent(); }
    void keyBackSingleClicked() override { close(); }
    bool endWithScreen() override
    {
        close();
        return true;
    }

    void change(engine::Object* source, int code) override;

private:
    void ok();

    // Called by ok() with a count above 0; leaving by cancel or the back key doesn't call it.
    Chosen m_chosen;
    engine::Ref<ShipChooser> m_ships;
};
