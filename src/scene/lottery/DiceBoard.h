#pragma once

#include "decor/ScrollView.h"
#include "engine/draw/Sprite.h"

#include <deque>

// The sea that the dice board winds up, with the ship on its way. The view follows her.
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

    int getSquare() const { return m_square; } // where she lies, or is on her way to
    void setSquare(int square);
    // She goes square by square for one throw; of several, each takes her one leap. Behind the last square it goes on with
    // the first one.
    void play(const std::vector<int>& throws, engine::Callback<int> thrown, engine::Callback<> arrived);

private:
    struct Leap {
        int square = 0;
        float time = 0;
        int points = 0; // of the throw that it begins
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
    engine::Ref<engine::Node> m_ship; // on the water, with her shadow; she herself jumps
    engine::Ref<engine::Sprite> m_passage; // out of the last square
    std::deque<Leap> m_leaps;
    int m_square = 0;
    engine::Callback<int> m_thrown;
    engine::Callback<> m_arrived;
};
