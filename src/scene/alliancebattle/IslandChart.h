#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"

#include <functional>
#include <map>

class Troop;

// A wide sea that the player drags along. On the sea lie the islands that alliances fight for, and the ships and two yards of the
// player's alliance.
class IslandChart : public engine::Node {
public:
    struct Taps {
        std::function<void(int sid)> island;
        std::function<void(int building)> yard; // called with an AllianceFight::Building
    };

    static engine::Ref<IslandChart> create(engine::Size size, Taps taps) { return engine::createNode<IslandChart>(size, std::move(taps)); }
    using Node::init;
    bool init(engine::Size size, Taps taps);

    void flushIslands();
    void flushShips();
    void flushYards();

private:
    void addButton(const std::string& picture, engine::Point at, std::function<void()> tapped);
    void addIslands();
    void addYards();
    void addBerths();
    engine::Ref<engine::Node> addShip(int sid);

    Taps m_taps;
    engine::Ref<engine::Node> m_sea;
    engine::Ref<CCScrollMenu> m_buttons;
    engine::Ref<engine::Node> m_berths; // empty places, each shown while no ship lies there
    engine::Ref<engine::Node> m_signs; // the islands' name plates
    engine::Ref<engine::Node> m_marks; // levels and orders of the yards
    std::map<int, engine::Ref<engine::Node>> m_ships; // by the ships' sid
};
