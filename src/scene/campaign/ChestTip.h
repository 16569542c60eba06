#pragma once

#include "scene/GlassPane.h"

#include <functional>
#include <string>
#include <vector>

// What is in a chest, and the button that opens it.
//   ChestTip { text, bag, isOpened, isReady }.show([] { ... });
struct ChestTip {
    // A part of what is in it
    struct Bag {
        enum State : int { Waits, Ready, Taken };

        std::string caption;
        int sid = 0;
        State state = Waits;
    };

    // Without a function it only shows what there is to win, and has no button.
    engine::Ref<GlassPane> show(std::function<void()> open = {}) const;

    std::string text; // what it asks for; it can be empty
    int bag = 0; // its rewards
    bool isOpened = false;
    bool isReady = false;
    const char* title = "check_point_chest";
    std::vector<Bag> parts {}; // in place of the one bag
};
