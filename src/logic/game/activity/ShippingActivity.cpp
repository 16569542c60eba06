/*
 * Keeps the ship's place, the voyages used and their price, and picks the next target. The record
 * and the reply to a voyage both set the port through arriveAt, which remembers the port before
 * it. The choice of a target relies on that memory to avoid sailing straight back.
 */
#include "game/activity/ShippingActivity.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"
#include "kit/random_kit.h"
#include "sample/Factories.h"

using namespace engine;

namespace {

ActivityRecord::Kind<ShippingActivity> shippingActivity;

int firstPort()
{
    const std::vector<int>& ports = ShippingActivityRules::theShippingPortsSidArray;
    return ports.empty() ? 0 : ports.front();
}

} // namespace

void ShippingActivity::bytesRead(client::IoBuffer* buffer)
{
    m_price = buffer->readUnsignedShort();
    m_endTime = client::readMoment(*buffer);
    m_used = buffer->readUnsignedShort();
    m_most = buffer->readUnsignedShort();
    const int port = buffer->readUnsignedShort();
    arriveAt(port ? port : firstPort());
}

void ShippingActivity::tellTimes(EfficientPromotion& row) const { row.setAwardTime(m_endTime); }

std::vector<AwardObj> ShippingActivity::bytesReadVoyage(client::IoBuffer* buffer)
{
    // The reply is read for the port and the awards only, so the voyage is counted here until the
    // next record brings the number.
    ++m_used;
    arriveAt(buffer->readUnsignedShort());
    return AwardObj::bytesReadAwards(buffer);
}

// The server also sends the record while the ship stays in port: then the previous port stays, too.
void ShippingActivity::arriveAt(int port)
{
    // With 3 as previous and 5 as current port, reaching 8 makes them 5 and 8.
    if (port != m_currentPort)
        m_previousPort = std::exchange(m_currentPort, port);
}

Ref<ShippingPortInfo> ShippingActivity::getOneShippingPortInfoWithSid(int sid)
{
    const Ref<ShippingPortInfo> port = ActivityFactory::instance()->create<ShippingPortInfo>(sid);
    return port ? port : ActivityFactory::instance()->create<ShippingPortInfo>(firstPort());
}

Ref<ShippingPortInfo> ShippingActivity::getOneShippingPortInfoAsNewTarget() const
{
    const Ref<ShippingPortInfo> from = getOneShippingPortInfoWithSid(m_currentPort);
    std::vector<int> near = from ? from->getNearbyShippingPortsIdArray() : std::vector<int>();
    // With 4, 5 and 9 nearby and 5 as previous port, 4 or 9 is drawn; with 5 alone, the ship
    // returns to 5.
    std::erase(near, m_previousPort);
    const int target = near.empty() ? m_previousPort : near[static_cast<std::size_t>(randomBelow(static_cast<int>(near.size())))];
    return getOneShippingPortInfoWithSid(target);
}
