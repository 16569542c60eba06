#pragma once

#include "decor/CCScrollMenu.h"

#include <vector>

class Troop;

// A player's ships at their berths, one of each kind with its number.
class HarbourShips {
public:
    // The berth of a ship in the port; (0, 0) where it has none.
    static engine::Point berthOf(int sid);

    void init(engine::Node& map, CCScrollMenu& menu);
    void flushShip(const std::vector<engine::Ref<Troop>>& troops);

private:
    void add(int sid, int count);

    engine::Weak<engine::Node> m_map;
    engine::Weak<CCScrollMenu> m_menu;
    std::vector<engine::Ref<engine::Node>> m_nodes;
};
