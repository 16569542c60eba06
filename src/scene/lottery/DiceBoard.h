#pragma once

#include "decor/ScrollView.h"
#include "engine/draw/Sprite.h"

#include <deque>

// The sea with the dice board's squares, and the ship that moves along them. The view follows the ship.
class DiceBoard : public engine::Node {
public:
    static engine::Ref<DiceBoard> create(engine::Size view, const std::vector<int>& elements)
    {
        return engine::createNode<DiceBoard>(view, elements);
    }
    using Node::init;
    bool init(engine::Size view, const std::vector<int>& elements);

    void onEnter() override;
    void onExit() override;

    int getSquare() const { return m_square; } // the square where the ship lies, or to which it is going
    void setSquare(int square);
    void showShip(); // scrolls to the ship
    // Moves the ship: for a single throw from square to square, for several by one leap for each. The last square brings it
    // back to the first at once; a throw that leads further then takes a second leap.
    void play(const std::vector<int>& throws, engine::Callback<int> thrown, engine::Callback<> arrived);

private:
    struct Leap {
        int square = 0;
        float time = 0;
        int points = 0; // if this leap begins one of several throws, the points of that throw; otherwise 0
    };

    void addSquare(int square, int element);
    void addWay(int square);
    void placeShip(int square);
    void planThrow(int points, bool isStepwise);
    void leap();
    void land();
    engine::Point offsetFor(engine::Point ship) const;

    engine::Ref<ScrollView> m_view;
    engine::Ref<engine::Node> m_sea;
    engine::Ref<engine::Node> m_ship; // the ship with its shadow; only the picture in it jumps
    engine::Ref<engine::Sprite> m_passage; // the animated way out of the last square
    std::deque<Leap> m_leaps;
    int m_square = 0;
    engine::Callback<int> m_thrown;
    engine::Callback<> m_arrived;
};
