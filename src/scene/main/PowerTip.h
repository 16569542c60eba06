#pragma once

#include "client/IoBuffer.h"

// Tells in the middle of the screen how the player's battle power has changed. What a reward that is still being shown
// has changed waits until that is over.
class PowerTip {
public:
    // What the server has sent: the new power, and what has changed it.
    void update(client::IoBuffer& news);
    void showWaiting();

    static void showTheBattlePowerTipWithLabel(const std::string& labelKey, int delta, float delay);

private:
    static void showTheBattlePowerTipWithDeltaPower_AnimDura(int delta);

    int m_waiting = 0;
};
