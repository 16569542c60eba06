/*
 * Writes an alliance's stages and its island fleet into a buffer as bare values without labels, so
 * the order of the writes is the format.
 */
#include "server/alliancebattle/BattleBlock.h"

#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Islands.h"
#include "server/alliancebattle/NavyState.h"
#include "server/alliancebattle/Stages.h"

namespace practice {

using client::IoBuffer;

void writeStages(IoBuffer& buffer, const AllianceState& alliance, int playerId)
{
    // Goes by the catalog and not by alliance.battle.stages, which lacks stages where nobody has
    // fought. No sids are sent: each byte belongs to the stage at that place in ascending order of
    // sid.
    const std::map<int, Template>& stages = Catalog::shipped().all("challengeFactory");
    buffer.writeByte(static_cast<int>(stages.size()));
    for (const auto& [sid, data] : stages)
        buffer.writeByte(progressFor(alliance, sid, playerId));
}

void writeIslands(IoBuffer& buffer, const RealmState& realm, const AllianceState& alliance, int now)
{
    std::vector<int> islands = fightIslands();
    buffer.writeByte(static_cast<int>(islands.size()));
    for (int island : islands)
        writeIsland(buffer, realm, island);
    const NavyState& navy = alliance.battle.navy;
    buffer.writeByte(navy.strength);
    buffer.writeBoolean(navy.refillsGarrison);
    writeShips(buffer, navy);
    writeYards(buffer, navy, now);
}

} // namespace practice
