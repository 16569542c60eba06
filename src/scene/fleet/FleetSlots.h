#pragma once

#include "game/fleet/FleetChoicer.h"
#include "sample/island/ChoiceFleet.h"
#include "scene/fleet/TouchMoveLayer.h"

#include <functional>
#include <memory>

// The six slots of a fleet, on each screen that sends a fleet. The player taps a slot to fill or empty it, and drags
// ships from slot to slot.
class FleetSlots : public engine::Node, public TouchMoveDelegate {
public:
    // `page` has the slots as its children with the tags 4 to 9.
    static engine::Ref<FleetSlots> create(engine::Node* page, std::shared_ptr<FleetChoicer> choicer);
    bool init(engine::Node* page, std::shared_ptr<FleetChoicer> choicer);
    using Node::init;

    // Shows the ships of a slot, or that the slot is free. A free slot gets a plus sign if a tap can fill it.
    static void showFleet(const engine::Node& place, const ChoiceFleet* fleet, bool isTappable = true);

    FleetChoicer& choicer() { return *m_choicer; }
    const FleetChoicer& choicer() const { return *m_choicer; }
    void flushFleetNode();
    void setChanged(std::function<void()> changed) { m_changed = std::move(changed); }
    // Keeps the player from changing the slots. If he tries, he reads the text `tipKey`, if there is one.
    void setLocked(bool locked, const char* tipKey = nullptr)
    {
        m_isLocked = locked;
        m_lockedTip = tipKey;
    }

    // Fills the slots with the best ships, or tells the player that no ship is free.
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
