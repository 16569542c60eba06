#pragma once

#include "scene/activity/ActivityPage.h"

class LuckCard;

// Six cards with prizes. The player has them shuffled face down, and pays gems to turn them over.
class LuckCardScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void close() override; // waits until the cards lie still

private:
    void createCards();
    void flush(); // shows cards and buttons as the activity's record has them
    void flushCards();
    void flushButtons();

    void startDrawOrReceive();
    void clickCard(int position);
    void turnOver(int position); // position 0 turns over all cards that are left
    void flushCard();
    void sureFlushCard();
    void drawRecord();

    void shuffle();
    void showDrawn();
    void holdStill(float seconds);
    void rest();

    engine::Ref<engine::Node> m_table;
    std::vector<engine::Ref<LuckCard>> m_cards;
    bool m_isMoving = false;
    bool m_closesAfterwards = false;
};
