/*
 * Reads a skill's level from the buffer and turns it into values, costs and bonuses by looking up
 * that level in the skill's lists.
 */
#include "sample/skill/Skill.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/SampleReader.h"

using namespace engine;

Ref<Skill> Skill::bytesReadSkill(client::IoBuffer* buffer) { return readSample<Skill>(SkillFactory::instance(), "Skill", buffer); }

void Skill::bytesRead(client::IoBuffer* buffer) { m_level = buffer->readUnsignedByte(); }

int Skill::getValue() const { return Global::costAtIndex(m_valueArray, m_level); }
int Skill::getLevelRequire() const { return Global::costAtIndex(m_levelRequireArray, m_level); }
int Skill::getPropRequire() const { return Global::costAtIndex(m_propRequireArray, m_level); }
// At the top level there is no next step to pay for, so the list isn't asked.
int Skill::getUpgradeConsume() const { return m_level == m_maxLevel ? 0 : Global::costAtIndex(m_upgradeConsumeArray, m_level); }
float Skill::getLifeByLevel() const { return Global::valueForLevel(m_lifeArray, m_level); }
float Skill::getAttackByLevel() const { return Global::valueForLevel(m_attackArray, m_level); }
// The list begins with level 1, so index m_level is already the next level: at level 3, index 3
// belongs to level 4.
float Skill::getLifeByNextLevel() const { return Global::costAtIndex(m_lifeArray, m_level); }
float Skill::getAttackByNextLevel() const { return Global::costAtIndex(m_attackArray, m_level); }

void Skill::setChangeValue(AttrAdjustment& table) const
{
    // Each entry gets the full value; an empty list leaves the table as it was.
    for (int base : m_baseTypeArray)
        if (m_attrType != 0)
            table.add(base, m_attrType, getValue(), m_isFix);
        else
            table.add(base, getValue(), m_isFix);
}
