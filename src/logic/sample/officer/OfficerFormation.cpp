/*
 * Reads the player's progress in a formation and joins it with the template's tables of places,
 * costs and bonuses. The level that arrives here selects the bonus that setChangeValue() adds to
 * the player's attributes.
 */
#include "sample/officer/OfficerFormation.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;

void OfficerFormation::bytesRead(client::IoBuffer* buffer)
{
    m_lv = buffer->readUnsignedByte();
    m_curExp = buffer->readInt();
    // A number above Active is clamped, so the enum holds only known stages.
    m_isActivate = static_cast<State>(std::clamp<int>(buffer->readUnsignedByte(), Locked, Active));
    m_formationConstituteArray.clear();
    const std::vector<int>& places = m_formationOfficerPositionArray;
    // A member takes 3 bytes: a short and a boolean.
    const int count = buffer->limitCount(buffer->readUnsignedByte(), 3);
    for (std::size_t i = 0; i < static_cast<std::size_t>(count); ++i) {
        auto member = make<OfficerFormationConstitute>();
        member->setTheOfficerSid(buffer->readUnsignedShort());
        member->setIsActivate(buffer->readBoolean());
        // Places go by the index in the message, so a skipped officer doesn't shift the others.
        if (2 * i + 1 < places.size()) {
            member->setThePositionX(places[2 * i]);
            member->setThePositionY(places[2 * i + 1]);
        }
        if (OfficerFactory::instance()->getSample(member->getTheOfficerSid())) // the screens couldn't draw an unknown officer
            m_formationConstituteArray.push_back(member);
    }
}

int OfficerFormation::getAttributeAddByLv(int level) const { return Global::costAtIndex(m_formationAttributeAddArray, level - 1); }
// This table starts at level 0, unlike the bonuses, so the level is the index itself.
int OfficerFormation::getNeededUpgExpByLv(int level) const { return Global::costAtIndex(m_formationNeededUpgExpArray, level); }

int OfficerFormation::getMissingExp() const
{
    // At level 2 of 4 with 30 gathered and steps of 100 and 200, it is -30 + 100 + 200 = 270.
    int missing = -m_curExp;
    for (int level = m_lv; level < m_lvMax; ++level)
        missing += getNeededUpgExpByLv(level);
    return std::max(missing, 0);
}

void OfficerFormation::setChangeValue(AttrAdjustment& table) const
{
    for (int base : m_baseTypeArray)
        if (m_attrType != 0)
            table.add(base, m_attrType, getValue(), false);
        else
            table.add(base, getValue(), false);
}
