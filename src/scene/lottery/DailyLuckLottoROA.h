#pragma once

#include "scene/lottery/LuckWheel.h"

class LotteryROA_Manager;

// A wheel that multiplies the price of a spin. After each spin the multipliers change their places.
class DailyLuckLottoROA : public LuckWheel {
public:
    // Opens the activity's lottery if it gets a LotteryActivity, otherwise the player's own.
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
