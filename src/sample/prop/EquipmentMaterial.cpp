/*
 * Reads how many of a material the player holds, and works out how many more can be made in one
 * go.
 */
#include "sample/prop/EquipmentMaterial.h"

#include "client/IoBuffer.h"
#include "sample/role/Player.h"

void EquipmentMaterial::bytesRead(client::IoBuffer* buffer) { m_num = buffer->readInt(); }

std::int64_t EquipmentMaterial::getMaxProduce(Player* player) const
{
    std::int64_t most = std::min<std::int64_t>(player->affordable(*this), produceCap);
    // The list holds a sid and a count by turns. With 14 held and 3 needed for one, 14 / 3 allows
    // 4, and the scarcest ingredient decides. A count of 0 is passed over, as it would divide by
    // zero, and a last sid without a count is ignored.
    for (std::size_t i = 0; i + 1 < m_data->consumeArray.size(); i += 2)
        if (m_data->consumeArray[i + 1] > 0)
            most
                = std::min<std::int64_t>(most, player->getEquipmentMaterialNumBySid(m_data->consumeArray[i]) / m_data->consumeArray[i + 1]);
    return most;
}
