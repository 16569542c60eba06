#pragma once

#include "game/map/TargetInfo.h"
#include "scene/PopupScreen.h"

// What is known of somebody or something on the world map. It closes once only water is left there.
class TargetPopup : public PopupScreen {
public:
    void changeI(engine::Object* source, int code, int value) override;
    void changeII(engine::Object* source, int code, int cell, int state) override;

protected:
    virtual void showState() { } // whether it is protected
    // The screen on which a fleet for it is made up
    virtual const char* fleetSetting() const { return "AEFFleetSetting"; }
    // Opens that screen. Where all fleets are out he is asked first: there he can call one back.
    void sendFleet();
    void sureAttack() { openFleetSetting(fleetSetting()); }
    void openFleetSetting(const char* screen);

    engine::Ref<TargetInfo> m_target;
};
