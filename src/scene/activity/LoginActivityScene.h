#pragma once

#include "common/ActivityTerms.h"
#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

class Accumulation;

// The page of rewards for each day on which the player comes aboard. He can buy back a day that he has missed.
class LoginActivityScene : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::DaysAtSea;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    using enum DayAtSea::State;

    void askForDays();
    void show();
    void buyBack(int sid);
    void taken(int sid, int price);

    std::vector<engine::Ref<Accumulation>> m_days;
    int m_price = 0; // price of a missed day's reward, in gems
};
