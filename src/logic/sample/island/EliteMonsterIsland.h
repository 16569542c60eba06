#pragma once

#include "sample/island/BossIsland.h"

class EliteMonsterIsland : public engine::Copying<EliteMonsterIsland, BossIsland> {
public:
    int getNeedEnergy() const { return m_needEnergy; }
    void setNeedEnergy(int needEnergy) { m_needEnergy = needEnergy; }

private:
    int m_needEnergy = 0; // how much energy an attack on the monster costs
};
