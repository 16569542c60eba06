#pragma once

#include "parser/sample/Sample.h"

// The giant ship of one level.
class The_ship_of_war_boss : public engine::Copying<The_ship_of_war_boss, Sample> {
public:
    int getBossMaxHP() const { return m_bossMaxHP; }
    void setBossMaxHP(int bossMaxHP) { m_bossMaxHP = bossMaxHP; }

private:
    int m_bossMaxHP = 0;
};
