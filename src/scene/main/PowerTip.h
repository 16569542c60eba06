#pragma once

#include "client/IoBuffer.h"

// Tells in the middle of the screen how the player's battle power has changed. If a reward that is still being shown
// has changed it, the tip waits until the reward is gone.
class PowerTip {
public:
    // Takes the new power from the news, and tells the change at once or keeps it for showWaiting().
    void update(client::IoBuffer& news);
    void showWaiting();

    static void showTheBattlePowerTipWithLabel(const std::string& labelKey, int delta, float delay);

private:
    static void showTheBattlePowerTipWithDeltaPower_AnimDura(int delta);

    int m_waiting = 0;
};
