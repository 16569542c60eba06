#pragma once

#include "sample/Described.h"
#include "sample/role/AttrAdjustment.h"

#include <vector>

// A bonus with levels, which doesn't end: from the stars of a chapter, or from the island's prosperity.
class ChapterService : public engine::Copying<ChapterService, Described>, public AdjustmentsetUseable {
public:
    int getValue() const { return getValue(m_level); }
    int getValue(int level) const;
    int getStarNum(int level) const;
    void addBaseType(int type);
    void decreateBaseType(int type);
    void setChangeValue(AttrAdjustment& table) const override;

    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }
    int getChapter() const { return m_chapter; }
    void setChapter(int chapter) { m_chapter = chapter; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    std::vector<int>& getBaseType() { return m_baseType; }
    std::vector<int>& getArray() { return m_array; }
    std::vector<int>& getStarArray() { return m_starArray; }

private:
    int m_level = -1;
    int m_chapter = 0;
    int m_maxLevel = 0;
    std::vector<int> m_baseType; // the attributes that this bonus raises
    std::vector<int> m_array; // the bonus by level
    std::vector<int> m_starArray; // how many stars of the chapter each level takes
};
