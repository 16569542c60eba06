#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

#include <functional>

// Takes a reward that an activity's page lists, and shows what it brings. The server adds the rewards to the player's things by
// push.
class ActivityAwardHandler : public engine::Object, public OrderSender {
public:
    // After a reward was taken, `taken` gets the reward's sid and the number that follows the rewards in the reply, or 0.
    explicit ActivityAwardHandler(engine::Callback<int, int> taken = {})
        : m_taken(std::move(taken))
    {
    }
    void getRechargeAward(int sid);
    void getConsumptionAward(int sid);
    void getGrowthAward(int sid);
    void getPlaceAward(int promotion); // takes the reward for the player's place in one of a new server's rankings
    // After `getLoginDay` and `buyLoginDay`, `taken` gets the price of the next missed day.
    void getLoginDay(int sid);
    void buyLoginDay(int sid);
    void getRechargeDay(int sid); // claims a reward; then `taken` gets the number of days on which the player has bought gems

    void action(client::ActionEvent& event) override;

private:
    void send(int sid, const Command& request);

    engine::Callback<int, int> m_taken;
    int m_sid = 0;
};
