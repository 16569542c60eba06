#pragma once

#include "sample/island/BossIsland.h"

// An island that an elite monster holds.
class EliteMonsterIsland : public engine::Copying<EliteMonsterIsland, BossIsland> {
public:
    int getNeedEnergy() const { return m_needEnergy; }
    void setNeedEnergy(int needEnergy) { m_needEnergy = needEnergy; }

private:
    int m_needEnergy = 0; // how much energy an attack on the monster costs
};
