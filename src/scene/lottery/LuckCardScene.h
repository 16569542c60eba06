#pragma once

#include "scene/activity/ActivityPage.h"

class LuckCard;

// Six prizes on a table. The player has them shuffled face down, and turns them over for gems.
class LuckCardScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void close() override; // once the cards lie still

private:
    void createCards();
    void flush(); // shows everything as it is
    void flushCards();
    void flushButtons();

    void startDrawOrReceive();
    void clickCard(int position);
    void draw(int position); // 0: all that are left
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
