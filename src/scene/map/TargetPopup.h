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

    engine::Ref<TargetInfo> m_target;
};
