#pragma once

#include "decor/ControlSwitch.h"
#include "dialogs/Asker.h"
#include "scene/alliancebattle/StrongholdFleet.h"

// The garrison on the island that the player's alliance holds. The screen opens once the server has told which ships are there.
class FleetSceneGarrisonAlliance : public StrongholdFleet {
public:
    void open(engine::Object* island) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

protected:
    void flush() override;

private:
    bool init(int island);
    using StrongholdFleet::init;
    // Sends one of the requests about the garrison. Each answer brings the garrison as it is now.
    void ask(void (*question)(AllianceFightHandler& handler));
    void answered(bool isDone);
    void sendAuto();
    void withdraw();

    Asker m_asker;
    engine::Ref<ControlSwitch> m_autoFull;
    int m_wanted = 0; // the island whose garrison the screen has asked for
    bool m_isAsking = false;
};
