#pragma once

#include "decor/SliderAdapter.h"
#include "game/core/Openable.h"
#include "game/map/TargetInfo.h"
#include "scene/fleet/FleetSetting.h"

// Sends a fleet to a place on the world map. What is different about other targets stands in the classes derived from it.
class AEFFleetSetting : public FleetSetting, public Openable, public SliderAdapterListener {
public:
    // Gets the TargetInfo. With all fleets under way it begins with these, so that one can be called back.
    void open(engine::Object* target) override;
    void setTargetPostion(const engine::Ref<TargetInfo>& target);
    int getIndex() const { return m_target->getIndex(); }

    void changeI(engine::Object* source, int code, int value) override;
    void sliderValueChange(int value) override { m_returnPercent = value; }

protected:
    const char* titleKey() const override { return "AEFFighting"; }
    bool hasLeaders() const override { return true; }
    void go() override;
    void autoDeploy() override;
    void fleetChanged() override;
    // It stays until it is called back, or comes home by itself.
    virtual bool choosesArrival() const { return true; }
    virtual int energyCost() const { return m_target->getEnergyCost(); }
    virtual int returnPercent() const { return m_returnPercent; }
    virtual void send();

private:
    void changeFleetActionState();
    void showArrival(bool returns);
    bool staysThere() const; // as the toggle shows
    void askReturnPercent();
    bool isPlainIsland() const;

    engine::Ref<TargetInfo> m_target;
    bool m_isByCarrying = false; // the next automatic deployment
    bool m_returns = true; // by itself, until the player has said that it stays
    int m_returnPercent = 100;
};
