#pragma once

#include "scene/port/ChampionNotice.h"
#include "scene/port/HarbourShips.h"
#include "scene/port/HomeView.h"
#include "scene/port/PortAmbience.h"

#include <functional>

// A place in the port that opens a screen but is no building of the player. Below `level` the place is grey, and a tap
// shows the text `tooEarly`.
struct PortEntrance {
    const char* picture;
    engine::Point place;
    const char* name;
    engine::Point namePlace;
    int level; // the level of the player or of the command centre that opens the place
    const char* tooEarly;
    const char* screen;
    const char* sound = nullptr;
    bool needsCommandLevel = false; // whether `level` means the command centre's level
    const char* glow = nullptr; // a picture of light that pulses over the open place
};

// What all ports have in common: the map, buildings and entrances, and names that show while the map is dragged. The
// player's own port is a PortLook<HomeView>, another player's port a PortLook<MapView>.
template <class View> class PortLook : public View {
public:
    PortLook();
    ~PortLook() override;

    void scrollViewDidScroll(engine::Scroller*) override;
    void scrollViewDidZoom(engine::Scroller*) override;
    void scrollViewDidStopMove(engine::Scroller*) override { setBUildName(false); }
    void scrollViewDidStopZoom(engine::Scroller*) override { setBUildName(false); }

    void setBUildName(bool isShown);

protected:
    static engine::Ref<engine::Node> createMap();
    static float minScale();
    // Adds ships, waves, trucks, clouds and the arena's champion.
    void addLife();

    // Adds all buildings and entrances but the yards.
    void addBuildings();
    // Each yard can be a shipyard or a refit yard. Shows the one that is built, else the one that the place is meant
    // for.
    void convertYards(const std::function<bool(int site)>& isBuilt);
    virtual void tapBuilding(int /*site*/, int /*type*/) { }
    void showBuilding(int site, const Building* building, bool isGrey, std::uint8_t opacity = 255);

    engine::Ref<engine::MenuItemSprite> addEntrance(const PortEntrance& entrance);
    void showEntrance(const PortEntrance& entrance, bool isOpen);
    void showAllianceLevel(int level); // 0 if the port's owner has no alliance

    std::map<int, int> m_types; // types of buildings by site
    std::map<const PortEntrance*, engine::Ref<engine::MenuItemSprite>> m_entrances;
    HarbourShips m_ships;
    engine::Ref<ChampionNotice> m_champion;
    bool m_namesSuppressed = false; // the map's next scroll event doesn't show the names

private:
    void addBuilding(int site, int type);
    void addName(engine::Node& item, const std::string& text, engine::Point place);

    std::vector<engine::Weak<engine::Node>> m_names;
    Sky m_sky;
};

extern template class PortLook<MapView>;
extern template class PortLook<HomeView>;
