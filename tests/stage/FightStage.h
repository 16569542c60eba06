#pragma once

#include "game/core/Global.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

// Adds to a stage what tests need to watch fights: FightStage<PlayerStage>.
template <class Stage> class FightStage : public Stage {
protected:
    using Stage::Stage;

    bool isOnScreen(const std::string& text) const { return std::ranges::count(this->texts(), text) > 0; }
    // Waits for a fight and skips it, up to its result.
    void skipFight()
    {
        ASSERT_TRUE(this->runUntil([] { return Global::isFighting; }));
        for (int i = 0; i < 200 && !isOnScreen("Continue"); ++i) {
            if (isOnScreen("Skip"))
                this->tapOn("Skip");
            this->pass(0.5f);
        }
    }
    // Waits for a fight, skips it and leaves its result.
    void watch()
    {
        skipFight();
        this->pass(1);
        this->tapOn("Continue");
        this->settle(2);
        EXPECT_TRUE(this->runUntil([] { return !Global::isFighting; }));
    }
};
