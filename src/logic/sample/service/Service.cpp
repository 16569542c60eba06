/*
 * Creates services from a buffer, using the templates of ServiceFactory, and enters their bonuses
 * into the player's adjustments.
 */
#include "sample/service/Service.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "sample/Factories.h"

using namespace engine;

// All records have the same length, so a service that this client doesn't know doesn't stop the reading.
Ref<Service> Service::bytesReadService(client::IoBuffer* buffer)
{
    int sid = buffer->readUnsignedShort();
    // The value isn't used, but it must be read to reach the remaining time.
    buffer->readUnsignedShort();
    int remainTime = buffer->readInt();
    Ref<Service> service = ServiceFactory::instance()->create<Service>(sid);
    if (!check(service, "bad Service sid,the sample is NULL!"))
        return nullptr;
    service->m_remainTime = remainTime;
    // Turns the remaining seconds into a point in time, which isRunning can compare with the
    // clock.
    service->m_endTime = client::timeIn(remainTime);
    return service;
}

bool Service::isRunning() const { return m_endTime > client::currentTimeSeconds(); }

void Service::setChangeValue(AttrAdjustment& table) const
{
    // With an attribute given, m_baseType is the ship type and the bonus is limited to it;
    // otherwise m_baseType is itself the attribute.
    if (m_attrType != 0)
        table.add(m_baseType, m_attrType, m_value, false);
    else
        table.add(m_baseType, m_value, false);
}
