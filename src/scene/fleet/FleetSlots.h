#pragma once

#include "game/fleet/FleetChoicer.h"
#include "sample/island/ChoiceFleet.h"
#include "scene/fleet/TouchMoveLayer.h"

#include <functional>
#include <memory>

// The six places of a fleet, as every screen shows them that sends one out. A tap fills or empties a place, and ships
// are dragged from one to another.
class FleetSlots : public engine::Node, public TouchMoveDelegate {
public:
    // The page has the places as its children 4 to 9.
    static engine::Ref<FleetSlots> create(engine::Node* page, std::shared_ptr<FleetChoicer> choicer);
    bool init(engine::Node* page, std::shared_ptr<FleetChoicer> choicer);
    using Node::init;

    // Shows ships in a place, or that it is free, with a sign where a tap can fill it.
    static void showFleet(const engine::Node& place, const ChoiceFleet* fleet, bool isTappable = true);

    FleetChoicer& choicer() { return *m_choicer; }
    const FleetChoicer& choicer() const { return *m_choicer; }
    void flushFleetNode();
    // Called when the player has changed something.
    void setChanged(std::function<void()> changed) { m_changed = std::move(changed); }
    // Locked places only show what stands in them. A tap tells this, where there is something to tell.
    void setLocked(bool locked, const char* tipKey = nullptr)
    {
        m_isLocked = locked;
        m_lockedTip = tipKey;
    }

    // Tells where there is nothing to place.
    void autoDeploy(bool byCarrying);
    void openPresets();
    void applyPreset(const FleetPreset& preset);

    void tapPlace(int tag) override;
    bool isMovable(int tag) const override;
    void exchangeNode(int target, int dragged) override;

private:
    void tellChange();

    std::shared_ptr<FleetChoicer> m_choicer;
    engine::Weak<engine::Node> m_page;
    std::function<void()> m_changed;
    bool m_isLocked = false;
    const char* m_lockedTip = nullptr;
};
