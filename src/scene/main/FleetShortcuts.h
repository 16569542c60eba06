#pragma once

#include "game/main/MainRequests.h"
#include "scene/main/ShortcutNode.h"

#include <vector>

class AttackEvent;

// Shows the most important one of the player's own fleets that are away from home.
class FleetActionNode : public ShortcutNode {
public:
    static constexpr int eventHidden = 1134;
    static constexpr int eventShown = 1135;

    bool init() override { return ShortcutNode::init("fleetActionShortcutNode.ccbi"); }
    void link() override { fire(MainRequests::eventFleets, this); }
    void show() override;
    void onTimer() override { show(); }
    bool isConcernedBy(int event) const override;
    void changeO(engine::Object* source, int code, engine::Object* fleet) override;

protected:
    using Events = std::vector<engine::Ref<AttackEvent>>;
    // Chooses the fleet to show from a copy of the island's list; null for none.
    virtual engine::Ref<AttackEvent> choose(Events& events) const;
    virtual void present(const AttackEvent& event);
    static bool isOwn(const AttackEvent& event);

private:
    void setPresent(bool isPresent);
};

// Shows the enemy's fleet that arrives first.
class AttackedShortcutNode : public FleetActionNode {
public:
    static constexpr int eventOpen = 1138;

    bool init() override { return ShortcutNode::init("attackedShortcutNode.ccbi"); }
    void link() override { fire(eventOpen, this); }

protected:
    engine::Ref<AttackEvent> choose(Events& events) const override;
    void present(const AttackEvent& event) override;
};

// Shows that another player's fleet protects the port, or comes to do so.
class CoverShortcutNode : public FleetActionNode {
public:
    static constexpr int eventOpen = 1170;

    bool init() override { return ShortcutNode::init("coverShortcutNode.ccbi"); }
    void link() override { fire(eventOpen, this); }

protected:
    engine::Ref<AttackEvent> choose(Events& events) const override;
    void present(const AttackEvent&) override { }
};
