#pragma once

#include "scene/fleet/FleetSetting.h"

// Lets the player choose a fleet and send it to a point of the campaign.
class CheckPointFightSetting : public FleetSetting {
public:
    static engine::Ref<CheckPointFightSetting> create(int point) { return engine::createNode<CheckPointFightSetting>(point); }
    // Opens this screen for the point, or tells the player that his level is too low for it.
    static void open(int point);
    bool init(int point);
    using FleetSetting::init;

protected:
    const char* titleKey() const override { return "goFighting"; }
    void go() override;
    void wipeOut() override;
    void showEnemy() override;

private:
    void attack();

    int m_point = 0;
};
