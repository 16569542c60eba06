/*
 * Fills a package from a buffer, strictly in the order in which the record holds its fields, and
 * names the picture for its VIP level.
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

std::string VipRestrictedToBuy::getVipLevelIcon() const
{
    // This level has a picture of its own: 10 gives "vip_s.png", while 3 gives "vip_3.png".
    constexpr int best = 10;
    return m_vipRestrictedLevel == best ? "vip_s.png" : "vip_" + std::to_string(m_vipRestrictedLevel) + ".png";
}
