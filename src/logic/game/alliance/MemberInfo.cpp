/*
 * Reads a member in full, or only his donations when a push brings new ones; both ways share
 * readDonations, so the layout is kept in one place.
 */
#include "game/alliance/MemberInfo.h"

#include "client/IoBuffer.h"

void MemberInfo::bytesRead(client::IoBuffer* buffer)
{
    m_memberId = buffer->readInt();
    m_memberName = buffer->readUtf();
    m_level = buffer->readUnsignedByte();
    m_militaryRank = buffer->readUnsignedByte();
    m_power = buffer->readInt();
    m_loginTime = buffer->readUnsignedShort();
    readDonations(buffer);
}

void MemberInfo::setStrength(int level, int power)
{
    m_level = level;
    m_power = power;
}

void MemberInfo::readDonations(client::IoBuffer* buffer)
{
    m_dailyDonateValue = buffer->readUnsignedShort();
    m_weekDonateValue = buffer->readUnsignedShort();
    m_monthDonateValue = buffer->readUnsignedShort();
    // The total takes a full int, while the shorter periods fit in 16 bits.
    m_donateValue = buffer->readInt();
}
