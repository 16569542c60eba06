#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// Takes what the days bring, and draws in the lottery. What he receives is shown over any screen; the rest of the game hears of it
// by PlayerPushes::eventLimitedAwards, eventDrawn and PlayerPushes::eventEnergyGift.
class DailyRewardHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventDrawn = 1177;

    void getLoginAward(int day);
    void openBox(int box); // from 1
    void getLimitAward(int index);

    void getFreeLotto();
    // With a ticket where the player has one
    void sureGetLowLotto();
    void sureGetHighLotto();

    void charge();

    // Asks for the new day's tasks once the old ones are over. If they don't come, it asks again as the player looks at them.
    static void renewTasks(bool isLookedAt = false);

private:
    void send(int command, std::initializer_list<int> values = {});
    void action(client::ActionEvent& event) override;

    void loginAwardTaken(client::IoBuffer& reply);
    void boxOpened(client::IoBuffer& reply);
    void limitedAwardTaken(client::IoBuffer& reply);
    void drawn(client::IoBuffer& reply);
    void energyTaken();

    int m_limitedAward = 0;
};
