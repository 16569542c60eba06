#pragma once

#include "scene/SlidingScreen.h"
#include "scene/fleet/DispatchPage.h"
#include "scene/fleet/FleetSlots.h"
#include "scene/fleet/RepairPage.h"

// The base of all screens that send fleets. It has three pages: the new fleet, fleets under way, and damaged ships.
// Each derived screen knows where the new fleet goes.
class FleetSetting : public SlidingScreen {
public:
    enum Page { FleetPage = 2, DispatchTab, RepairTab }; // the tags of the pages' tabs
    // Tags of the fleet's page in fleetSetting.ccbi that several screens use.
    enum FleetPart { DescriptionLabel = 11, TargetPanel = 16, EnemyMenu, Buttons, AutoCaption = 23, SweepMenu = 30, SweepCaption };
    enum FleetButton { EnemyButton = 5, SendItem = 17, AutoItem = 22, PresetItem };

    bool init() override;
    void show(Page page = FleetPage);
    void choose(Page page);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    static void openOfficerDeploy();
    // Offers the player's own rations, or five points of energy for gems. If he lacks energy for his next step, the
    // question tells that it needs `needed` points.
    static void buyEnergy(int needed = 0);

protected:
    static constexpr float captionRoom = 110; // width for the captions of the buttons beside the send button

    virtual const char* titleKey() const = 0;
    virtual const char* sendKey() const { return "attackGo"; }
    virtual std::shared_ptr<FleetChoicer> initFleetChoicer() const { return std::make_shared<FleetChoicer>(); }
    virtual void go() = 0; // called when the player taps the send button
    virtual void autoDeploy() { m_slots->autoDeploy(false); }
    virtual void wipeOut() { }
    virtual void showEnemy() { }
    virtual void fleetChanged() { } // called when the player has changed the fleet, and when ships have come or gone
    bool isTouched() const { return m_isTouched; } // whether the player has changed the fleet
    void setTouched(bool touched) { m_isTouched = touched; }
    virtual bool hasLeaders() const { return false; }

    engine::Node* fleetPage() const { return m_root->getChildByTag(FleetNode); }
    engine::Node* root() const { return m_root.get(); }
    FleetSlots& slots() const { return *m_slots; }
    FleetChoicer& choicer() const { return m_slots->choicer(); }
    void setDescription(const std::string& text);
    // Shows beside the send button's caption how much energy the fleet costs.
    void showEnergyCost(int points);
    // Whether the player has chosen ships. If not, tells him so.
    bool checkFleet() const;

private:
    enum PageNode { FleetNode = 6, RepairNode = 8, DispatchNode = 10 };

    static void buyEnergyForGems(int needed);
    void flashTroopCache();
    void flushMarks();
    void setPromtLeader(bool more);
    void flushLeaders();

    engine::Ref<FleetSlots> m_slots;
    engine::Ref<DispatchPage> m_dispatch;
    engine::Ref<RepairPage> m_repair;
    Page m_page = FleetPage;
    bool m_isTouched = false;
};
