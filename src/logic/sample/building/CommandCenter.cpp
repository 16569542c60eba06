/*
 * Runs the building that yields all resources at once, with rate and capacity taken from static
 * lists by its level.
 */
#include "sample/building/CommandCenter.h"

#include "client/IoBuffer.h"
#include "engine/base/Format.h"
#include "game/core/Global.h"

void CommandCenter::bytesRead(client::IoBuffer* buffer)
{
    ResourceBuilding::bytesRead(buffer);
    m_pretendType = buffer->readUnsignedByte();
    m_fights = buffer->readBoolean();
}

int CommandCenter::getProduceRate() const { return Global::valueForLevel(produceRateArray, getLevel()); }
int CommandCenter::getCapacity() const { return Global::valueForLevel(capacityArray, getLevel()); }

bool CommandCenter::checkUpgrade(Player* player) { return getLevel() < getMaxLevel() && checkCosts(player); }

// Adds the same rate to each kind from Metal to Money, without the percentages of
// ResourceBuilding. Returns true even where full stores have taken nothing.
bool CommandCenter::produce(Player* player, int)
{
    for (int kind = Metal; kind <= Money; ++kind)
        store(player, kind, getProduceRate());
    return true;
}

std::string CommandCenter::toString() const
{
    return ResourceBuilding::toString() + engine::formatText(",[pretendType=%d],[isFight=%d]", m_pretendType, m_fights ? 1 : 0);
}
