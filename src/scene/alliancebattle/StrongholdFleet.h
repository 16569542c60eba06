#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

class AllianceFightHandler;

// The alliance's ships on an island that it fights for, or on their way to it. It opens for an island's sid, an Integer.
class StrongholdFleet : public SlidingScreen, public Openable {
public:
    using SlidingScreen::init;
    void change(engine::Object* source, int code) override;

    static std::string tellStrength(int fightBuffer);

protected:
    enum Buttons { GarrisonButtons = 17, AttackButtons };

    // False where there is no such island, or no alliance.
    bool init(int island, const char* title, const char* description, Buttons buttons);
    virtual void flush();
    // For an order with which the screen goes, once it is carried out
    engine::Ref<AllianceFightHandler> lastOrder();
    int getIsland() const { return m_island; }
    engine::Node* places() const; // with those of the fleet, by their tags

    engine::Ref<engine::Node> m_root;

private:
    int m_island = 0;
};
