#pragma once

#include "game/map/TargetInfo.h"
#include "scene/PopupScreen.h"

// A panel about a target on the world map. It closes by itself once the target has gone.
class TargetPopup : public PopupScreen {
public:
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int cell, int state) override;

protected:
    virtual void showState() { } // called when the target's state of protection has changed
    // The name of the screen on which the player chooses a fleet for this target.
    virtual const char* fleetSetting() const { return "AEFFleetSetting"; }
    // Opens the screen `fleetSetting`. If all fleets are out, first asks the player whether he wants to see where they are.
    void sendFleet();
    void sureAttack() { openFleetSetting(fleetSetting()); }
    void openFleetSetting(const char* screen);

    engine::Ref<TargetInfo> m_target;
};
