/*
 * Reads an alliance skill's level and experience and turns added experience into levels.
 */
#include "sample/skill/AllianceSkill.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"

void AllianceSkill::bytesRead(client::IoBuffer* buffer)
{
    Skill::bytesRead(buffer);
    m_exp = buffer->readInt();
}

int AllianceSkill::getExpRequire() const { return Global::costAtIndex(m_expArray, getLevel()); }

void AllianceSkill::increase(int exp)
{
    if (getLevel() >= getMaxLevel())
        return;
    m_exp += exp;
    // The need is looked up again after each level; a need of 0 ends the loop, or levels would
    // come free.
    for (int needed = getExpRequire(); getLevel() < getMaxLevel() && needed != 0 && m_exp >= needed; needed = getExpRequire()) {
        m_exp -= needed;
        setLevel(getLevel() + 1);
    }
}
