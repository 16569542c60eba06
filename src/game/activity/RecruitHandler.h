#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Takes what a newcomer's week offers. Days and tasks count from 0.
class RecruitHandler : public engine::Object, public OrderSender {
public:
    void getDailyWelfareAward(int day);
    void getDailyVIPWelfareAward(int day);
    void getTaskWelfareAward(int task, int day);
    void buyDiscountProp(int day);

    void action(client::ActionEvent& event) override;

private:
    void send(int command, std::initializer_list<int> values);
};
