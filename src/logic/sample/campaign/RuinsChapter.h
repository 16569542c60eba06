#pragma once

#include "sample/campaign/ChartedChapter.h"

#include <vector>

class RuinsChapter : public engine::Copying<RuinsChapter, ChartedChapter> {
public:
    static inline std::vector<int> ruinsChapterList; // the sids of all chapters in their order

    int getCount() const { return static_cast<int>(m_ruinsPoint.size()); }
    // Adds up the stars of the chapter's points, which are packed into `mark`.
    int getRuinsCurrentStar(unsigned mark) const;

    std::vector<int>& getRuinsPoint() { return m_ruinsPoint; }
    int getLineRotation() const { return m_lineRotation; }
    void setLineRotation(int lineRotation) { m_lineRotation = lineRotation; }
    int getChest() const { return m_chest; }
    void setChest(int chest) { m_chest = chest; }

private:
    std::vector<int> m_ruinsPoint;
    int m_lineRotation = 0;
    int m_chest = 0; // the sid of the bag that lies in the chest
};
