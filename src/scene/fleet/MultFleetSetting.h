#pragma once

#include "game/fleet/MultFleetChoicer.h"
#include "scene/fleet/FleetSetting.h"

// The screen on which the player chooses three fleets for one battle. It begins with the fleets of his last battle,
// which he can only change after a reset.
class MultFleetSetting : public FleetSetting {
public:
    static engine::Ref<MultFleetSetting> create(int point, MultFleetChoicer::Kind kind)
    {
        return engine::createNode<MultFleetSetting>(point, kind);
    }
    bool init(int point, MultFleetChoicer::Kind kind);
    using FleetSetting::init;

protected:
    const char* titleKey() const override { return m_kind == MultFleetChoicer::Ruins ? "multFleet_title" : "great_fight_title"; }
    std::shared_ptr<FleetChoicer> initFleetChoicer() const override { return std::make_shared<MultFleetChoicer>(m_kind); }
    void go() override;
    void autoDeploy() override;
    void wipeOut() override;
    void showEnemy() override;
    void fleetChanged() override { flushGroups(); }

private:
    MultFleetChoicer& groups() const { return dynamic_cast<MultFleetChoicer&>(choicer()); }
    void makeTabs();
    void choicePage(int group);
    void flushGroups();
    void enableMenu(bool enabled);
    void reset();
    void resetFleets();
    void send();

    int m_point = 0;
    MultFleetChoicer::Kind m_kind = MultFleetChoicer::Ruins;
    int m_group = 1;
    bool m_isAttackIso = false; // whether the fleets are still those of the last battle
};
