/*
 * Writes one reader's account of a battle as a flat run of fields: circumstances, names, spoils,
 * then the battle itself through Battle::writeReport, and last the feats. Nothing in the run names
 * a field, so order and widths are the format.
 */
#include "server/sea/BattleReport.h"

#include "common/MailTerms.h"

namespace practice {

void BattleReport::write(client::IoBuffer& buffer, const Battle& battle) const
{
    auto writeProsperity = [&](int side) {
        if (!prosperity)
            return;
        buffer.writeInt((*prosperity)[static_cast<std::size_t>(side)].value);
        buffer.writeInt((*prosperity)[static_cast<std::size_t>(side)].limit);
    };
    buffer.writeInt(reportVersion);
    // This marker goes out only if prosperity is set. The same test governs the pair after each
    // side's names and the loss further down, so the four places must change together.
    if (prosperity)
        buffer.writeByte(MailTerms::withProsperity);
    buffer.writeByte(fightType);
    buffer.writeInt(attackerCell);
    buffer.writeShort(islandSid);
    buffer.writeUtf(target);
    buffer.writeUtf(attacker);
    buffer.writeUtf(attackerAlliance);
    writeProsperity(Battle::Attacker);
    buffer.writeUtf(defender);
    buffer.writeUtf(defenderAlliance);
    writeProsperity(Battle::Defender);
    if (prosperity)
        buffer.writeInt(prosperityLost);
    buffer.writeUtf(protector);
    buffer.writeInt(targetCell);
    buffer.writeBoolean(isWon);
    buffer.writeShort(honour);
    writeRewards(buffer, rewards);
    buffer.writeByte(static_cast<int>(resources.size()));
    for (auto [kind, amount] : resources) {
        buffer.writeByte(kind);
        buffer.writeInt(amount);
    }
    battle.writeReport(buffer, fightType);
    buffer.writeShort(feats);
}

} // namespace practice
