#pragma once

#include "scene/reward/RewardPage.h"

// The page of the daily draws: a free one from time to time, and two that cost a ticket or gems
class LottoPage : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<LottoPage>(size); }
    bool init(engine::Size size) override;
    void onEnter() override;
    void flush() override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    struct Count {
        int limit;
        int used;
    };
    struct Draw;

    void getLottoLimitCnt();
    void showFreeDraw(engine::Node& cell);
    void showDraw(engine::Node& cell, const Draw& draw, Count count);
    static void lotteryDraw(const Draw& draw, Count count);

    static constexpr Count usualCounts[] { { 10, 0 }, { 20, 0 } };
    static const Draw draws[];
    Count m_counts[2] { usualCounts[0], usualCounts[1] };
};
