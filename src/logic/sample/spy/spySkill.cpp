/*
 * Reads a spy's skills from the server's messages and answers whether a skill runs and until when.
 * An assault has a record of its own with a count and islands, while any other skill gets one
 * number. If the player has a service that belongs to the skill, the time comes from that service
 * and not from the stored number.
 */
#include "sample/spy/spySkill.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/MapGrid.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

// The record has the same length for a skill that this client doesn't know.
Ref<spySkill> spySkill::bytesReadspySkill(IoBuffer* buffer)
{
    int sid = buffer->readUnsignedShort();
    auto known = spySkillFactory::instance()->create<spySkill>(sid);
    Ref<spySkill> skill = known ? known : make<spySkill>();
    // bytesRead() picks the record's layout by the sid, so even a skill that is dropped afterwards
    // needs it.
    if (!known)
        skill->setSid(sid);
    skill->bytesRead(buffer);
    return known;
}

void spySkill::bytesRead(IoBuffer* buffer)
{
    m_workState = buffer->readBoolean();
    if (getSid() == Assault)
        return readAssault(*buffer);
    int time = buffer->readInt();
    // With m_isShowTime the number is a duration and becomes an end time; otherwise it is a count
    // and is kept, but never below 0.
    m_workTime = getService() ? 0 : std::max(m_isShowTime ? client::timeIn(time) : time, 0);
}

void spySkill::readAssault(IoBuffer& buffer)
{
    m_remainCnt = buffer.readInt();
    m_theIslandArray.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 6); i > 0; --i)
        m_theIslandArray.push_back(readIsland(buffer));
    m_nextTime = client::timeIn(buffer.readInt(), client::currentRectifiedTimeSeconds() + 1);
}

Ref<TargetInfo> spySkill::readIsland(IoBuffer& buffer)
{
    auto island = make<TargetInfo>();
    int cell = buffer.readInt();
    island->setIndex(cell);
    // The shown coordinates are one higher than the grid's: column 0 gives x = 1.
    island->setX(MapGrid::getColByindex(cell) + 1);
    island->setY(MapGrid::getRowByindex(cell) + 1);
    island->setType(buffer.readUnsignedByte());
    island->setLevel(buffer.readUnsignedByte());
    island->setName("world_island_" + std::to_string(island->getType()));
    return island;
}

const Service* spySkill::getService() const
{
    if (!Global::player)
        return nullptr;
    const auto& services = Global::player->getServiceArray();
    auto found = std::ranges::find_if(services, [this](const auto& service) { return service->getSpySkillSid() == getSid(); });
    return found == services.end() ? nullptr : found->get();
}

int spySkill::getWorkTime() const
{
    const Service* service = getService();
    if (!service)
        return m_workTime;
    return m_isShowTime ? service->getEndTime() : service->getRemainTime();
}

bool spySkill::isWorking() const
{
    if (getSid() == Assault)
        return m_workState != 0;
    // A timed skill runs while its end lies ahead. A counted one runs while something is left: 1
    // is enough, 0 isn't.
    return getWorkTime() > (m_isShowTime ? client::currentTimeSeconds() : 0);
}
