/*
 * Reads the stock of a material and finds how many the player can make: the least of what he can
 * afford, the cap, and what each ingredient allows.
 */
#include "sample/prop/EquipmentMaterial.h"

#include "client/IoBuffer.h"
#include "common/EquipmentRules.h"
#include "sample/role/Player.h"

void EquipmentMaterial::bytesRead(client::IoBuffer* buffer) { setNum(buffer->readInt()); }

std::int64_t EquipmentMaterial::getMaxProduce(Player* player) const
{
    std::int64_t most = std::min<std::int64_t>(player->affordable(*this), EquipmentRules::produceCap);
    const std::vector<int>& costs = *m_consumeArray;
    // Stock 7 at 3 apiece allows 2. The test avoids dividing by zero.
    for (std::size_t i = 0; i + 1 < costs.size(); i += 2)
        if (costs[i + 1] > 0)
            most = std::min<std::int64_t>(most, player->getEquipmentMaterialNumBySid(costs[i]) / costs[i + 1]);
    return most;
}
