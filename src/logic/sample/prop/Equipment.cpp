/*
 * Works out levels, costs and bonuses of a piece from its shared data. The cost and gain texts are
 * split anew at each call, and setChangeValue passes on what getGain finds for the present level.
 */
#include "sample/prop/Equipment.h"

#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

const std::array<const char*, 5> Equipment::resourceIcons { "resourse_normal_metal.png", "resourse_normal_oil.png",
    "resourse_normal_silicon.png", "resourse_normal_uranium.png", "resourse_normal_gold.png" };

int Equipment::getLimitExp(int level) const
{
    // Level 2 looks up value 1. Levels above the maximum cost the same as the maximum.
    return level <= 1 ? 0 : Global::valueForLevel(m_data->expArray, std::min(level, std::max(m_maxLevel, 2)) - 1);
}

int Equipment::getLevel(int exp) const
{
    // The search starts at the present level: from level 3, experience enough for 5 but not 6
    // returns 5.
    int level = m_level;
    while (level <= m_maxLevel && getLimitExp(level) <= exp)
        ++level;
    return level - 1;
}

int Equipment::getFeedExp() const { return Global::valueForLevel(m_data->equipExp, m_level); }

std::vector<int> Equipment::getConsume() const
{
    std::vector<int> parts;
    str_kit::setIntArrayContent(parts, m_data->consume, ":");
    return parts;
}

std::vector<int> Equipment::getGain(int level) const
{
    std::vector<std::string> levels = str_kit::split(m_data->gain, ",");
    std::vector<int> gain;
    // Levels count from 1; one outside the list gives no bonuses.
    if (level >= 1 && level <= static_cast<int>(levels.size()))
        str_kit::setIntArrayContent(gain, levels[static_cast<std::size_t>(level) - 1], ":");
    return gain;
}

bool Equipment::checkConsume(int kind, std::int64_t amount)
{
    return kind >= 1 && kind <= 5 && Global::player->getResource(kind) >= amount;
}

void Equipment::setChangeValue(AttrAdjustment& table) const
{
    std::vector<int> gain = getGain(m_level);
    for (std::size_t i = 0; i + 1 < gain.size(); i += 2)
        table.add(m_style, gain[i], gain[i + 1], false);
}
