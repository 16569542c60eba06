#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"

#include <map>

class PreviewIsland;

// Draws the cells of the world map: islands with names and marks, and in each cell a button that the player can tap.
class MapCells {
public:
    static constexpr int menuTag = 3003; // the tag of the menu with all islands

    // Both handlers get the tapped button; the button's tag is the cell.
    MapCells(engine::Node& map, ScrollView& view, engine::MenuItem::Handler tapIsland, engine::MenuItem::Handler tapWater);

    bool hasIsland(int cell) const { return m_islands.contains(cell); }
    // The button of the island in this cell; null if no island is drawn there.
    engine::MenuItem* getIsland(int cell) const { return hasIsland(cell) ? m_islands.at(cell).button.get() : nullptr; }
    // `island` is null for open water.
    void draw(int cell, const PreviewIsland* island);
    void removeIsland(int cell);
    void clearIsland();
    // Removes all cells that are far from `centre`.
    void collate(int centre);
    std::size_t count() const { return m_islands.size() + m_water.size(); }

    // `showProtection`, `showOwnFleet` and `showAlly` each show or hide a mark on an island, if the island is drawn.
    void showProtection(int cell, bool isProtected);
    void showOwnFleet(int cell, bool stays);
    void showAlly(int cell, bool isAlly);

private:
    struct Island {
        engine::Ref<engine::MenuItem> button;
        engine::Ref<engine::Node> plate;
        engine::Ref<engine::Node> label;
        int type = 0;
        bool hasName = false; // whether the plate has a player's name, not a level
    };

    void addName(Island& island, int cell, const PreviewIsland& shown);
    void addLevel(Island& island, int cell, const PreviewIsland& shown);
    static void addProtectedState(engine::Node& button, int type);

    engine::Node& m_map;
    engine::MenuItem::Handler m_tapIsland;
    engine::MenuItem::Handler m_tapWater;
    engine::Ref<CCScrollMenu> m_islandMenu;
    engine::Ref<CCScrollMenu> m_waterMenu;
    std::map<int, Island> m_islands;
    std::map<int, engine::Ref<engine::MenuItem>> m_water;
};
