#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

#include <set>

class EfficientPromotion;

// What is on, each with its time, a word about it and the way there.
class PromotionPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<PromotionPage> create(engine::Size size) { return engine::createNode<PromotionPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

    // What its row says of its time, by the server's clock
    static std::string timeText(const EfficientPromotion& promotion, int now);
    // The ship of war, then the chain of tasks, then by time
    static bool comesBefore(const EfficientPromotion& one, const EfficientPromotion& other, int now);

private:
    void show();
    void tick();
    static void showTime(engine::Node& row);

    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    std::set<int> m_new; // what has begun since the player last looked
};
