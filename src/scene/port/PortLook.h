#pragma once

#include "scene/port/ChampionNotice.h"
#include "scene/port/HarbourShips.h"
#include "scene/port/HomeView.h"
#include "scene/port/PortAmbience.h"

#include <functional>
#include <span>

// What isn't a building of the player's own. Below its level it is grey and says from when on it opens.
struct PortEntrance {
    const char* picture;
    engine::Point place;
    const char* name;
    engine::Point namePlace;
    int level; // of the player
    const char* tooEarly;
    const char* screen;
    const char* sound = nullptr;
    bool needsCommandLevel = false; // instead of the player's
    const char* glow = nullptr; // that comes and goes once it is open

    static const std::span<const PortEntrance> all;
};

// How a port looks, whoever lives there: its picture, its buildings and entrances, and their names while the map is dragged.
// The player's own is a HomeView, that of another one a MapView.
template <class View> class PortLook : public View {
public:
    PortLook();
    ~PortLook() override;

    void scrollViewDidScroll(engine::Scroller*) override;
    void scrollViewDidZoom(engine::Scroller*) override;
    void scrollViewDidStopMove(engine::Scroller*) override { setBUildName(false); }
    void scrollViewDidStopZoom(engine::Scroller*) override { setBUildName(false); }

    // Names stand over the buildings while the map is dragged.
    void setBUildName(bool isShown);

protected:
    static engine::Ref<engine::Node> createMap();
    static float minScale();
    // Ships, water, trucks, clouds and whoever leads the arena
    void addLife();

    // Each site with what belongs there
    void addBuildings();
    // Each yard's place shows what stands there, a shipyard or a refit yard, else what it is meant for.
    void convertYards(const std::function<bool(int site)>& isBuilt);
    virtual void tapBuilding(int /*site*/, int /*type*/) { }
    void showBuilding(int site, const Building* building, bool isGrey, std::uint8_t opacity = 255);

    engine::Ref<engine::MenuItemSprite> addEntrance(const PortEntrance& entrance);
    void showEntrance(const PortEntrance& entrance, bool isOpen);
    void showAllianceLevel(int level); // 0: he has none

    std::map<int, int> m_types; // of the buildings that the sites are for
    std::map<const PortEntrance*, engine::Ref<engine::MenuItemSprite>> m_entrances;
    HarbourShips m_ships;
    engine::Ref<ChampionNotice> m_champion;
    bool m_namesSuppressed = false; // until the next movement

private:
    void addBuilding(int site, int type);
    void addName(engine::Node& item, const std::string& text, engine::Point place);

    std::vector<engine::Weak<engine::Node>> m_names;
    Sky m_sky;
};

extern template class PortLook<MapView>;
extern template class PortLook<HomeView>;
