/*
 * Fires eventPowerTip with the reward, but only while Global::updatePowerFlag is set.
 */
#include "game/main/MainRequests.h"

#include "game/core/Global.h"

void MainRequests::tellPower(int reward)
{
    if (Global::updatePowerFlag)
        Global::globalListenerList->changeI(nullptr, eventPowerTip, reward);
}
