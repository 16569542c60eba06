#pragma once

#include "scene/SlidingScreen.h"
#include "scene/fleet/DispatchPage.h"
#include "scene/fleet/FleetSlots.h"
#include "scene/fleet/RepairPage.h"

// The screen of fleets, with three pages: the one that is made up, those under way, and the ships that wait for a repair.
// Each mission derives its own, which says what the fleet is for and sends it.
class FleetSetting : public SlidingScreen {
public:
    enum Page { FleetPage = 2, DispatchTab, RepairTab }; // the tags of their tabs

    bool init() override;
    // Slides it in, above everything that is open.
    void show(Page page = FleetPage);
    void choose(Page page);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    static void openOfficerDeploy();
    // Offers the player's own rations, or else five points for gems, as often as the day allows.
    static void buyEnergy(int needed = 0); // where something can't be done without

protected:
    static constexpr float captionRoom = 110; // on the buttons beside the one that sends

    // What differs from mission to mission. The first two are text keys.
    virtual const char* titleKey() const = 0;
    virtual const char* sendKey() const { return "attackGo"; }
    virtual std::shared_ptr<FleetChoicer> initFleetChoicer() const { return std::make_shared<FleetChoicer>(); }
    virtual void go() = 0; // the player sends the fleet
    virtual void autoDeploy() { m_slots->autoDeploy(false); }
    virtual void wipeOut() { }
    virtual void showEnemy() { }
    virtual void fleetChanged() { } // by the player, or since ships came or went
    bool isTouched() const { return m_isTouched; } // by the player
    void setTouched(bool touched) { m_isTouched = touched; }
    virtual bool hasLeaders() const { return false; }

    engine::Node* fleetPage() const { return m_root->getChildByTag(6); }
    engine::Node* root() const { return m_root.get(); }
    FleetSlots& slots() const { return *m_slots; }
    FleetChoicer& choicer() const { return m_slots->choicer(); }
    void setDescription(const std::string& text);
    // What it takes to send the fleet, beside the button's caption
    void showEnergyCost(int points);
    // Tells a player who has chosen no ship. True where there is one.
    bool checkFleet() const;

private:
    static void buyEnergyForGems(const std::string& reason);
    void flashTroopCache();
    void flushMarks();
    void setPromtLeader(bool more);
    void flushLeaders();

    engine::Ref<engine::Node> m_root;
    engine::Ref<FleetSlots> m_slots;
    engine::Ref<DispatchPage> m_dispatch;
    engine::Ref<RepairPage> m_repair;
    Page m_page = FleetPage;
    bool m_isTouched = false;
};
