#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

class AllianceFightHandler;

// The alliance's ships on an island, or on their way there. The screen opens with the island's sid, an Integer.
class StrongholdFleet : public SlidingScreen, public Openable {
public:
    using SlidingScreen::init;
    void change(engine::Object* source, int code) override;

    static std::string tellStrength(int fightBuffer);
    static std::string holderOf(int island); // name of the alliance; empty if nobody holds the island
    // Tells the player if another alliance than before holds the island: he hasn't seen its ships. Returns whether it does.
    static bool tellNewHolder(int island, const std::string& before);

protected:
    enum Buttons { GarrisonButtons = 17, AttackButtons }; // nodes of fleetSettingAlliance.ccbi
    static constexpr int autoFullPanel = 20; // tag of the panel with the switch for filling up the garrison

    // Returns false if there is no such island, or if the player has no alliance.
    bool init(int island, const char* title, const char* description, Buttons buttons);
    virtual void flush();
    // Makes a handler for the screen's last order: the screen closes once the server has carried it out.
    engine::Ref<AllianceFightHandler> lastOrder();
    int getIsland() const { return m_island; }
    engine::Node* places() const; // the node that holds the fleet's places

private:
    int m_island = 0;
};
