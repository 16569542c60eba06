#pragma once

#include "scene/fleet/FleetSetting.h"

// The screen on which the player chooses the ships that stay at home and fight attackers.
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
    // Shows the saved defence as long as the player has changed nothing.
    void fleetChanged() override;

private:
    bool isSaved() const;
    void showSaved();
};
