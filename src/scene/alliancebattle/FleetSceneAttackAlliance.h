#pragma once

#include "scene/alliancebattle/StrongholdFleet.h"
#include "scene/fleet/FleetSlots.h"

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
};
