#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

#include <set>

class EfficientPromotion;

// The list of promotions that are on, each with its time, a short text and a button that leads to its screen
class PromotionPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<PromotionPage> create(engine::Size size) { return engine::createNode<PromotionPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

    // The text about the promotion's time that its row shows; now is the server's time
    static std::string timeText(const EfficientPromotion& promotion, int now);
    // The order of the list: the ship of war, the way from harbour to harbour, promotions with an award time, the others, and
    // GemsSpent once it is over; each group by time
    static bool comesBefore(const EfficientPromotion& one, const EfficientPromotion& other, int now);

private:
    void show();
    void tick();
    static void showTime(engine::Node& row);

    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    std::set<int> m_new; // ids of the promotions marked as new, until the player opens them
};
