#pragma once

#include "scene/lottery/LuckWheel.h"

class LotteryROA_Manager;

// The wheel that wins what a spin costs, many times or almost. The prizes change their places after each one.
class DailyLuckLottoROA : public LuckWheel {
public:
    // With the activity's record; without it, the lottery is the player's own.
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;

protected:
    void flush() override;
    bool spin() override;
    void revealed(const AwardObj& prize) override;

private:
    LotteryROA_Manager* record() const;

    bool m_isActivity = false;
};
