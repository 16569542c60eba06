/*
 * Gives an island a list of enemy troops, which callers fill and change through the returned
 * reference.
 */
#pragma once

#include "sample/island/EnemyTroop.h"
#include "sample/island/PreviewIsland.h"

#include <vector>

class BossIsland : public engine::Copying<BossIsland, PreviewIsland> {
public:
    std::vector<engine::Ref<WorldBossTroopInfo>>& getTroopArray() { return m_troopArray; }

private:
    std::vector<engine::Ref<WorldBossTroopInfo>> m_troopArray;
};
