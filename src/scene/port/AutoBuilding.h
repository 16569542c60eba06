#pragma once

#include "decor/ControlSwitch.h"

// A panel that sells the service by which the server goes on upgrading buildings by itself, and switches it on and off.
class AutoBuilding : public engine::Node {
public:
    static engine::Ref<AutoBuilding> create() { return engine::createNode<AutoBuilding>(); }
    bool init() override;
    void flush();

private:
    void switchSetting();

    engine::Ref<ControlSwitch> m_switch;
};
