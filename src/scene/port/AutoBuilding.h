#pragma once

#include "decor/ControlSwitch.h"

// Offers the service that goes on building while the player is away, and switches it on and off.
class AutoBuilding : public engine::Node {
public:
    static engine::Ref<AutoBuilding> create() { return engine::createNode<AutoBuilding>(); }
    bool init() override;
    // Shows what holds now.
    void flush();

private:
    void switchSetting();

    engine::Ref<ControlSwitch> m_switch;
};
