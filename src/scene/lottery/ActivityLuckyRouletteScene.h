#pragma once

#include "game/lottery/DiceHandler.h"
#include "scene/activity/ActivityPage.h"

class DiceBoard;

// The screen of the dice board: the player pays gems for throws, his ship moves up the sea, and each square brings him
// something.
class ActivityLuckyRouletteScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    void onEnter() override;
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void close() override; // waits until a throw has shown what it brings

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
    DiceHandler::Result m_result; // what the throw has found; `steps` is empty until the server has answered
    bool m_isThrowing = false;
    bool m_hasRolled = false; // the die has rolled for as long as it has to
    bool m_closesAfterwards = false;
};
