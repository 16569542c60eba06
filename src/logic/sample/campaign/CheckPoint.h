#pragma once

#include "sample/campaign/ChapterPoint.h"
#include "sample/island/EnemyTroop.h"

#include <vector>

// A point of a chapter, with the enemy who holds it.
class CheckPoint : public engine::Copying<CheckPoint, ChapterPoint> {
public:
    std::vector<engine::Ref<CheckPointTroopInfo>>& getTroopArray() { return m_troopArray; }

private:
    std::vector<engine::Ref<CheckPointTroopInfo>> m_troopArray;
};
