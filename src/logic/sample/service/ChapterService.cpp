/*
 * Looks up a bonus by level and adds it to each attribute that it raises.
 */
#include "sample/service/ChapterService.h"

#include "game/core/Global.h"

#include <algorithm>

// Levels count from 1, so level 3 reads entry 2; above the maximum the bonus is 0.
int ChapterService::getValue(int level) const { return level > m_maxLevel ? 0 : Global::costAtIndex(m_array, level - 1); }

int ChapterService::getStarNum(int level) const { return level > m_maxLevel ? 0 : Global::costAtIndex(m_starArray, level - 1); }

void ChapterService::addBaseType(int type)
{
    // Keeps each type single, because setChangeValue adds the bonus once per entry and a duplicate
    // would double it.
    if (std::ranges::find(m_baseType, type) == m_baseType.end())
        m_baseType.push_back(type);
}

void ChapterService::decreateBaseType(int type) { std::erase(m_baseType, type); }

void ChapterService::setChangeValue(AttrAdjustment& table) const
{
    for (int type : m_baseType)
        table.add(type, getValue(), false);
}
