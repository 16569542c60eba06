#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Takes the daily rewards, and draws in the daily lottery. The player sees his prizes on any screen. Screens hear of changes by
// PlayerPushes::eventLimitedAwards, eventDrawn and PlayerPushes::eventEnergyGift.
class DailyRewardHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventDrawn = 1177;

    void getLoginAward(int day);
    void openBox(int box); // boxes count from 1
    void getLimitAward(int index);

    void getFreeLotto();
    // The `sure…Lotto` functions draw with a ticket if the player has one, otherwise for gems.
    void sureGetLowLotto();
    void sureGetHighLotto();

    void charge();

    // Asks for the new day's tasks once the old day is over. If the server hasn't answered, the game asks again when the player
    // looks at the tasks.
    static void renewTasks(bool isLookedAt = false);

private:
    void action(client::ActionEvent& event) override;

    void loginAwardTaken(client::IoBuffer& reply);
    void boxOpened(client::IoBuffer& reply);
    void limitedAwardTaken(client::IoBuffer& reply);
    void drawn(client::IoBuffer& reply);
    void energyTaken();

    int m_limitedAward = 0;
};
