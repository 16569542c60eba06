/*
 * Reads props from a buffer, finds how many pieces a player can order by letting the scarcest
 * ingredient set the limit, and adds finished pieces to his props.
 */
#include "sample/prop/Prop.h"

#include "sample/Factories.h"
#include "sample/SampleReader.h"
#include "sample/role/Player.h"

using namespace engine;

Ref<Prop> Prop::bytesReadProp(client::IoBuffer* buffer) { return readSample<Prop>(PropFactory::instance(), "Prop", buffer); }

std::int64_t Prop::getMaxProduce(Player* player) const
{
    std::int64_t most = player->affordable(*this);
    if (int gems = getGemConsume())
        most = std::min(most, player->getGemNum() / gems);
    std::vector<int> props = getPropConsumeArray();
    // The division drops a part of a piece: 7 held at 3 each allow 2. A number of 0 sets no limit
    // and must not reach the division.
    for (std::size_t i = 0; i + 1 < props.size(); i += 2)
        if (props[i + 1] > 0)
            most = std::min<std::int64_t>(most, player->getPropNum(props[i]) / props[i + 1]);
    return m_produceCap ? std::min<std::int64_t>(most, m_produceCap) : most;
}

void Prop::finish(Player* player, int count) { player->addProp(getSid(), count); }
