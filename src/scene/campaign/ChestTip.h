#pragma once

#include "common/ClaimState.h"
#include "dialogs/GlassPane.h"

#include <functional>
#include <string>
#include <vector>

// Shows what is in a chest, with the button that opens it:
//  ChestTip { text, bag, isOpened, isReady }.show([] { ... });
struct ChestTip {
    // A group of the chest's rewards, with a caption of its own
    struct Bag {
        std::string caption;
        int sid = 0;
        ClaimState::State state = ClaimState::NotClaimable;
    };

    // Without `open`, the pane has no button and only shows what the player can win.
    engine::Ref<GlassPane> show(std::function<void()> open = {}) const;

    std::string text; // what the player has to do for the chest; may be empty
    int bag = 0; // sid of the chest's rewards
    bool isOpened = false;
    bool isReady = false;
    const char* title = "check_point_chest";
    std::vector<Bag> parts {}; // groups of rewards, instead of `bag`
};
