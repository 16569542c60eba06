#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"

#include <map>

class PreviewIsland;

// What can be seen of the world map's cells: a place to tap in each, and islands with their plates and marks.
class MapCells {
public:
    static constexpr int menuTag = 3003; // of the islands, on the map

    // The handlers get the tapped button, whose tag is the cell.
    MapCells(engine::Node& map, ScrollView& view, engine::MenuItem::Handler tapIsland, engine::MenuItem::Handler tapWater);

    bool hasIsland(int cell) const { return m_islands.contains(cell); }
    // Its button, null where none is drawn
    engine::MenuItem* getIsland(int cell) const { return hasIsland(cell) ? m_islands.at(cell).button.get() : nullptr; }
    // Without an island there is open water.
    void draw(int cell, const PreviewIsland* island);
    void removeIsland(int cell);
    void clearIsland();
    // Drops what lies far from that cell.
    void collate(int centre);
    std::size_t count() const { return m_islands.size() + m_water.size(); }

    // Marks on what is drawn
    void showProtection(int cell, bool isProtected);
    void showOwnFleet(int cell, bool stays);
    void showAlly(int cell, bool isAlly);

private:
    struct Island {
        engine::Ref<engine::MenuItem> button;
        engine::Ref<engine::Node> plate;
        engine::Ref<engine::Node> label;
        int type = 0;
        bool hasName = false; // of a player, on its plate
    };

    void addName(Island& island, int cell, const PreviewIsland& shown);
    void addLevel(Island& island, int cell, const PreviewIsland& shown);
    static void addProtectedState(engine::Node& button, int type);

    engine::Node& m_map;
    engine::MenuItem::Handler m_tapIsland;
    engine::MenuItem::Handler m_tapWater;
    engine::Ref<CCScrollMenu> m_islandMenu;
    engine::Ref<CCScrollMenu> m_waterMenu;
    std::map<int, Island> m_islands; // by cell
    std::map<int, engine::Ref<engine::MenuItem>> m_water;
};
