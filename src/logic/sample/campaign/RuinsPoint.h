#pragma once

#include "sample/campaign/ChapterPoint.h"

#include <vector>

// A point of the ruins. Its enemy is chosen anew for each period.
class RuinsPoint : public engine::Copying<RuinsPoint, ChapterPoint> {
public:
    int getGroup() const { return m_group; }
    void setGroup(int group) { m_group = group; }
    std::vector<int>& getTroopArray() { return m_troopArray; }

private:
    int m_group = 0;
    std::vector<int> m_troopArray;
};
