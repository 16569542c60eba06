/*
 * Fills an offer from the server's buffer; the order of these reads is the record's layout.
 */
#include "sample/role/VipRestrictedToBuy.h"

#include "client/IoBuffer.h"

void VipRestrictedToBuy::bytesRead(client::IoBuffer* buffer)
{
    m_award = AwardObj::bytesReadAwards(buffer);
    m_newPrice = buffer->readInt();
    m_oldPrice = buffer->readInt();
    m_isBuy = buffer->readBoolean();
}
