#pragma once

#include "decor/SliderAdapter.h"
#include "game/core/Openable.h"
#include "game/map/TargetInfo.h"
#include "scene/fleet/FleetSetting.h"

// Sends a fleet to a place on the world map. Derived classes know what is different about other targets.
class AEFFleetSetting : public FleetSetting, public Openable, public SliderAdapterListener {
public:
    // `target` is a TargetInfo. If all fleets are under way, the screen begins with their page, so that the player can
    // call a fleet back.
    void open(engine::Object* target) override;
    void setTargetPostion(const engine::Ref<TargetInfo>& target);
    int getIndex() const { return m_target->getIndex(); }

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void sliderValueChange(int value) override { m_returnPercent = value; }

protected:
    const char* titleKey() const override { return "AEFFighting"; }
    bool hasLeaders() const override { return true; }
    void go() override;
    void autoDeploy() override;
    void fleetChanged() override;
    // Whether the player can choose if the fleet stays at the island until he calls it back.
    virtual bool choosesArrival() const { return true; }
    virtual int energyCost() const { return m_target->getEnergyCost(); }
    virtual int returnPercent() const { return m_returnPercent; }
    virtual void send();

private:
    void changeFleetActionState();
    void showArrival(bool returns);
    bool staysThere() const; // whether the toggle says that the fleet stays at the island
    void askReturnPercent();
    void cancelQuestion();
    bool isPlainIsland() const;
    int countUnderWay() const; // the player's fleets that sail to the target

    engine::Ref<TargetInfo> m_target;
    int m_underWay = 0; // what countUnderWay() told when the screen opened
    bool m_isByCarrying = false; // whether the next automatic deployment chooses ships by how much they carry
    bool m_returns = true; // false once the player has used the toggle to let the fleet stay at the island
    int m_returnPercent = 100;
    engine::Weak<engine::Node> m_question; // how full the holds must be
};
