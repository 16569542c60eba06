#pragma once

#include "scene/alliancebattle/StrongholdFleet.h"
#include "scene/fleet/FleetSlots.h"

#include <string>

// Where a member makes up the fleet that takes an island for his alliance.
class FleetSceneAttackAlliance : public StrongholdFleet {
public:
    void open(engine::Object* island) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    void flush() override;

private:
    void go();

    engine::Ref<FleetSlots> m_slots;
    std::string m_holder; // the alliance whose ships the player could see before; empty if the island was free
};
