#pragma once

#include "engine/base/Geometry.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>
#include <string>

// A child with a phone: taps, drags, presses the back key and opens screens at random. With the same seed it does the same
// again, as far as the answers come in the same order.
class Fingers {
public:
    explicit Fingers(unsigned seed);

    bool chance(int percent);
    unsigned below(std::size_t end);
    void play(); // a touch, and now and then more
    void fidget();
    void openAnyScreen();
    // Once, one after the other: what they bring along stays for the next time.
    static void openEveryScreen(const std::function<void(float seconds)>& live);
    // For, at or against the player's alliance. Whoever has none asks for the one that he was in.
    void actInAlliance();

    // A finger finds a button that gives way, if need be once what lies above it has been closed.
    static testing::AssertionResult findHold(const std::function<void(float seconds)>& live);

private:
    engine::Point anywhere();
    void press(engine::Point place);

    std::mt19937 m_random;
    std::string m_alliance;
};

std::size_t memoryInUse();
