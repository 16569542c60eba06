#pragma once

#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "game/activity/TreasurIslandManager.h"

// The lagoon around the treasure island, with a ring of squares and a swimmer who moves along it. The player sees what a throw
// brings only when the swimmer has arrived.
class IslandBoard : public engine::Node {
public:
    static constexpr float rollTime = 2.2f; // how long the die rolls and lies there before the swimmer starts

    static engine::Ref<IslandBoard> create(int square) { return engine::createNode<IslandBoard>(square); }
    using Node::init;
    bool init(int square);
    void onEnter() override;
    void onExit() override;

    // Rolls the die and moves the swimmer. `landed` is called when he has arrived; until then, nothing else may be played.
    void play(const TreasurIslandManager::Move& move, bool isGoldDie, const engine::Callback<>& landed);
    bool isPlaying() const { return m_isPlaying; }

private:
    void addSquare(int square);
    void roll(int points, bool isGoldDie);
    std::vector<engine::ActionRef> way(int from, int points) const;
    std::vector<engine::ActionRef> dive(int to) const;
    void land(const engine::Callback<>& landed);

    engine::Ref<engine::Sprite> m_swimmer;
    bool m_isPlaying = false;
};
