/*
 * Fills an offer from the server's buffer. The order and width of the reads are the format; the id
 * comes through setId.
 */
#include "sample/officer/OfficerShopProp.h"

#include "client/IoBuffer.h"

void OfficerShopProp::bytesRead(client::IoBuffer* buffer)
{
    m_type = static_cast<Type>(buffer->readByte());
    m_propSid = buffer->readUnsignedShort();
    m_num = buffer->readUnsignedByte();
    m_costOfficerShipMoney = buffer->readUnsignedShort();
    m_costGem = buffer->readUnsignedShort();
    m_isCanBuy = buffer->readBoolean();
}
