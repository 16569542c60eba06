#pragma once

#include "scene/fleet/FleetSetting.h"

// Sends a fleet to a point of the campaign.
class CheckPointFightSetting : public FleetSetting {
public:
    static engine::Ref<CheckPointFightSetting> create(int point) { return engine::createNode<CheckPointFightSetting>(point); }
    // Tells a player whose level is too low.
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
