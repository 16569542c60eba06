#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/fleet/FleetChoicer.h"

#include <functional>

// Stores the player's fleets on the server as a preset, under a number.
class FleetPresetHandler : public engine::Object, public OrderSender {
public:
    using Stored = std::function<void(int number, const FleetPreset& preset)>;

    explicit FleetPresetHandler(Stored stored)
        : m_stored(std::move(stored))
    {
    }
    void store(int number, const FleetChoicer& choicer);
    void action(client::ActionEvent& event) override;

private:
    Stored m_stored;
    int m_number = 0;
    FleetPreset m_preset;
};
