#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Takes the gifts and rewards of a newcomer's first week, and buys its bargains. Days and tasks count from 0.
class RecruitHandler : public engine::Object, public OrderSender {
public:
    void getDailyWelfareAward(int day);
    void getDailyVIPWelfareAward(int day);
    void getTaskWelfareAward(int task, int day);
    void buyDiscountProp(int day);

    void action(client::ActionEvent& event) override;
};
