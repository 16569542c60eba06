/*
 * Creates a spy's equipment from the buffer and derives its rank and values from its level.
 */
#include "sample/spy/spyEquipment.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/spy/SpySystemRules.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;

Ref<spyEquipment> spyEquipment::bytesReadspyEquipment(client::IoBuffer* buffer)
{
    auto piece = spySystemFactory::instance()->create<spyEquipment>(buffer->readUnsignedShort());
    // Read before the null check, so that the buffer stays in step even for an unknown piece.
    int level = buffer->readUnsignedByte();
    if (piece)
        piece->setLevel(level);
    return piece;
}

int spyEquipment::getRank() const
{
    const std::vector<int>& levels = SpySystemRules::spyEquipChageColorLv;
    // With the levels 10 and 20, level 9 gives rank 1, level 10 rank 2 and level 20 rank 3.
    auto higher = std::ranges::find_if(levels, [this](int level) { return level > m_level; });
    return 1 + static_cast<int>(higher - levels.begin());
}

int spyEquipment::getValue(SpyStat stat, int level) const
{
    // The order must match the numbers of SpyStat.
    const std::vector<int>* byLevel[] { &m_hpLvArray, &m_attackLvArray, &m_speedLvArray };
    return Global::valueAtIndex(*byLevel[static_cast<int>(stat)], level);
}
