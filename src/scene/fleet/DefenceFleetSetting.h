#pragma once

#include "scene/fleet/FleetSetting.h"

// Who stays at home and fights whoever attacks it.
class DefenceFleetSetting : public FleetSetting {
public:
    template <Page page> static engine::Ref<engine::Node> create(engine::Object*)
    {
        auto screen = engine::createNode<DefenceFleetSetting>();
        screen->choose(page);
        return screen;
    }
    bool init() override;

protected:
    const char* titleKey() const override { return "defenceSetting"; }
    const char* sendKey() const override { return "defenceGo"; }
    void go() override;
    // As long as the player has changed nothing, the places show what is saved.
    void fleetChanged() override;

private:
    bool isSaved() const;
    void showSaved();
};
