/*
 * Derived panels can replace the layout and the text about the state, while following the fleet
 * and drawing its ships stay private here.
 */
#pragma once

#include "sample/island/AttackEvent.h"
#include "scene/SlidingScreen.h"

// Shows what one fleet is doing now, with its ships and its load.
class FleetMissionInfoBorder : public SlidingScreen {
public:
    static engine::Ref<FleetMissionInfoBorder> create(const engine::Ref<AttackEvent>& event);
    bool init(const engine::Ref<AttackEvent>& event);
    using GameScreen::init;

    void show();

protected:
    virtual const char* layout() const { return "fleetInfo.ccbi"; }
    engine::Node* main() const { return m_root.get(); }
    const AttackEvent& event() const { return *m_event; }
    virtual void showState();

private:
    void tick();
    void showStay();
    void showShips();

    engine::Ref<AttackEvent> m_event;
    // Ticks in a row on which the player's list lacked the fleet, back to 0 once it is found.
    int m_secondsGone = 0;
};
