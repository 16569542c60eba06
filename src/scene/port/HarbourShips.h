#pragma once

#include "decor/CCScrollMenu.h"

#include <vector>

class Troop;

// A player's ships in his port: one ship of each kind lies at its berth, with a number that tells how many there are.
class HarbourShips {
public:
    // The place in the port where ships of this kind lie; (0, 0) if they have no berth.
    static engine::Point berthOf(int sid);

    void init(engine::Node& map, CCScrollMenu& menu);
    void flushShip(const std::vector<engine::Ref<Troop>>& troops);

private:
    void add(int sid, int count);

    engine::Weak<engine::Node> m_map;
    engine::Weak<CCScrollMenu> m_menu;
    std::vector<engine::Ref<engine::Node>> m_nodes;
};
