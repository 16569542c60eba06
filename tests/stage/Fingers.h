#pragma once

#include "engine/base/Geometry.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>
#include <string>

// Plays like a child with a phone: taps, drags, presses the back key and opens screens at random. The same seed does
// the same again, if the server's answers come in the same order.
class Fingers {
public:
    explicit Fingers(unsigned seed);

    bool chance(int percent);
    unsigned below(std::size_t end);
    void play(); // touches the screen; now and then also opens another screen, or acts in the alliance
    void fidget();
    void openAnyScreen();
    // Opens all screens, one after the other. Afterwards caches are full, so that memory doesn't grow any more.
    static void openEveryScreen(const std::function<void(float seconds)>& live);
    // Does something at random in the player's alliance. A player without an alliance asks to join his last one.
    void actInAlliance();

    // Checks that some button still takes a tap. If none does, closes what may lie above them, and tries again.
    static testing::AssertionResult findHold(const std::function<void(float seconds)>& live);

private:
    engine::Point anywhere();
    void press(engine::Point place);

    std::mt19937 m_random;
    std::string m_alliance;
};

std::size_t memoryInUse();
