#pragma once

#include "game/lottery/DiceHandler.h"
#include "scene/activity/ActivityPage.h"

class DiceBoard;

// The dice board: the player throws his way up the sea for gems, and every square has something for him.
class ActivityLuckyRouletteScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void close() override; // not before it has shown what a throw brings

private:
    void choiceOneStep();
    void choiceTenStep();
    void roll();
    void showDie(const std::string& frame);
    void showPoints(int points);
    void answered(const DiceHandler::Result& result);
    void rolled();
    void arrived();
    void rest();
    void flush();
    void flushCount();

    engine::Ref<DiceBoard> m_board;
    engine::Ref<engine::Node> m_controls;
    DiceHandler::Result m_result; // without steps until the answer is there
    bool m_isThrowing = false;
    bool m_hasRolled = false; // long enough
    bool m_closesAfterwards = false;
};
