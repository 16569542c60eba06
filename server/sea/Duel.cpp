/*
 * Turns a finished battle between two players into a mail for one of them and into progress on his
 * deeds. Duel::report derives the reader's role from the report type, writes the details in a
 * fixed order, and then calls countDuel for the same side.
 */
#include "server/sea/Duel.h"

#include "server/mail/MailboxState.h"
#include "server/sea/InventedCaptains.h"
#include "server/tasks/Deeds.h"

namespace practice {

MailState& Duel::report(PlayerState& player, ReportKind::Value type, const std::string& other) const
{
    using enum ReportKind::Value;
    const bool isArena = type == Challenge || type == Challenged;
    const bool isAttacker = type == Challenge || type == Raid;
    // The defender wins whenever the attacker doesn't: with attackerWins() false and isAttacker
    // false, the comparison gives true.
    const bool isWon = battle.attackerWins() == isAttacker;
    client::IoBuffer details;
    if (isArena) {
        details.writeInt(isAttacker ? attackerRank : defenderRank);
        details.writeInt(isAttacker ? defenderRank : attackerRank);
    }
    details.writeUtf(other);
    details.writeBoolean(isWon);
    // A challenged player gets an empty list, while the victim of a raid reads the same loot as
    // the raider.
    writeRewards(details, type == Challenged ? std::vector<RewardState>() : loot);
    battle.writeReport(details, type);
    MailState& mail = addMail(player,
        { .type = isArena ? MailType::ArenaReport : MailType::PlunderReport,
            .sentAt = at,
            .fightType = type,
            .target = other,
            .isWon = isWon });
    mail.setDetails(details);
    countDuel(player, battle, isAttacker ? Battle::Attacker : Battle::Defender);
    return mail;
}

BattleSide duelist(const PlayerState& player, const std::vector<FleetState>& fleets)
{
    return BattleSide::of(player.past == Past::Stranger ? withCrew(player) : player, fleets);
}

void countDuel(PlayerState& player, const Battle& battle, Battle::Side own)
{
    const bool isAttacker = own == Battle::Attacker;
    note(player, Deed::Sinking, battle.sunk(isAttacker ? Battle::Defender : Battle::Attacker));
    if (battle.attackerWins() == isAttacker)
        note(player, Deed::Duel);
}

} // namespace practice
