#pragma once

#include "scene/lottery/LuckWheel.h"

class LotteryROA_Manager;

// A wheel on which the player wins the price of the spin, multiplied. After each spin the multipliers change their places.
class DailyLuckLottoROA : public LuckWheel {
public:
    // Opens the activity's lottery if it gets a LotteryActivity, otherwise the one that only this player has.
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
