#pragma once

#include "common/ActivityTerms.h"
#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

class Accumulation;

// The page of rewards for the number of days on which the player has bought gems
class RechargeActivityScene : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::GemDays;

    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    using enum GemDay::State;

    void getActivityData();
    void show();
    void taken(int sid, int days);

    std::vector<engine::Ref<Accumulation>> m_entries;
    int m_rechargeDays = 0;
    int m_endTime = 0; // until when bought gems count, by the server's clock
};
