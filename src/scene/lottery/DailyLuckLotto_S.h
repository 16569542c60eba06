#pragma once

#include "scene/lottery/LuckWheel.h"

// A wheel among the chests for spent gems. It turns once, for nothing.
class DailyLuckLotto_S : public LuckWheel {
public:
    void open(engine::Object* tag) override; // of its stage

protected:
    void flush() override;
    bool spin() override;
    void revealed(const AwardObj& prize) override;

private:
    int m_tag = 0;
};
