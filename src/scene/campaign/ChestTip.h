#pragma once

#include <functional>
#include <string>

// What is in a chest, and the button that opens it.
struct ChestTip {
    std::string text; // what it asks for
    int bag = 0; // its rewards
    bool isOpened = false;
    bool isReady = false;

    void show(std::function<void()> open) const;
};
