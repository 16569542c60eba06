#pragma once

#include "scene/lottery/LuckWheel.h"

// The wheel of a stage of "Spending pays". It can be turned once, for free.
class DailyLuckLotto_S : public LuckWheel {
public:
    void open(engine::Object* tag) override; // tag is the number of the wheel's stage

protected:
    void flush() override;
    bool spin() override;
    void revealed(const AwardObj& prize) override;

private:
    int m_tag = 0;
};
