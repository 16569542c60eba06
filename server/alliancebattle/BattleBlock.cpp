#include "server/alliancebattle/BattleBlock.h"

#include "server/alliancebattle/Stages.h"

namespace practice {

using client::IoBuffer;

void writeStages(IoBuffer& buffer, const AllianceState& alliance, int playerId)
{
    const std::map<int, Template>& stages = Catalog::shipped().all("challengeFactory");
    buffer.writeByte(static_cast<int>(stages.size()));
    for (const auto& [sid, data] : stages)
        buffer.writeByte(progressFor(alliance, sid, playerId));
}

void writeIslands(IoBuffer& buffer)
{
    for (int field = 0; field < 6; ++field)
        buffer.writeByte(0);
}

} // namespace practice
