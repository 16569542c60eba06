#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

#include <functional>

// Takes a reward that an activity's page lists, and shows what it brings. The rewards themselves come by push.
class ActivityAwardHandler : public engine::Object, public OrderSender {
public:
    // Is told the reward's sid, and the number behind the rewards where the answer has one.
    explicit ActivityAwardHandler(engine::Callback<int, int> taken = {})
        : m_taken(std::move(taken))
    {
    }
    void getRechargeAward(int sid);
    void getConsumptionAward(int sid);
    void getGrowthAward(int sid);
    void getPlaceAward(int promotion); // of a new server's first ranks
    // These tell what the next missed day costs.
    void getLoginDay(int sid);
    void buyLoginDay(int sid);
    void getRechargeDay(int sid); // tells on how many days the player has bought gems

    void action(client::ActionEvent& event) override;

private:
    void send(int command, int sid, const std::function<void(client::IoBuffer&)>& write);

    engine::Callback<int, int> m_taken;
    int m_sid = 0;
};
