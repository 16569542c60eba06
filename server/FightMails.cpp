/*
 * Sends a report of a fight at sea to the attacker and, where there are any, to the defender and
 * his guest. mailReports chooses the fight type from the reader's side, mail stores the message,
 * and detailsOf writes the binary details. One fight therefore gives different details to
 * different readers: victory and cargo turn round with the side.
 */
#include "server/FightMails.h"

#include <algorithm>

namespace practice {

namespace {

// These numbers go into the mail and its details, so a new entry mustn't shift the others.
enum FightType { AttackIsland = 1, AttackHome, DefendHome, DefendIsland, AttackHeldIsland, ProtectedHome = 8, ProtectOther };

constexpr int reportMail = 2;
constexpr int battleReport = 0;
constexpr int version = 5;
constexpr int withProsperity = 255;

std::string islandName(int sid)
{
    const Template* island = Catalog::shipped().find("islandFactory", sid);
    return island ? island->text("name") : std::string(); // a key, which the game translates
}

client::IoBuffer detailsOf(const FightAtSea& fight, FightType type)
{
    const VoyageState& voyage = fight.voyage;
    bool isDefence = type != AttackIsland && type != AttackHome && type != AttackHeldIsland;
    // If the attacker wins, his report says true and those of the defending side say false; if he
    // loses, it is the reverse.
    bool isWon = fight.battle.attackerWins() != isDefence;
    client::IoBuffer details;
    details.writeInt(version);
    details.writeByte(withProsperity);
    details.writeByte(type);
    details.writeInt(voyage.source);
    details.writeShort(voyage.islandSid);
    // An islandSid of 0 means a home, which goes by its owner's name.
    details.writeUtf(voyage.islandSid ? islandName(voyage.islandSid) : fight.defender ? fight.defender->name : "");
    details.writeUtf(fight.attacker.name);
    details.writeUtf(""); // his alliance
    for (int prosperity : { fight.attacker.prosperity, fight.attacker.mostProsperity })
        details.writeInt(prosperity);
    details.writeUtf(fight.defender ? fight.defender->name : islandName(voyage.islandSid));
    details.writeUtf("");
    // Without a defender, zeros fill these places, so that the fields behind them keep their
    // position.
    for (int prosperity : { fight.defender ? fight.defender->prosperity : 0, fight.defender ? fight.defender->mostProsperity : 0, 0 })
        details.writeInt(prosperity);
    details.writeUtf(fight.guest ? fight.guest->name : "");
    details.writeInt(voyage.target);
    details.writeBoolean(isWon);
    details.writeShort(0); // honour
    details.writeByte(0); // rewards
    constexpr int kinds = 5;
    details.writeByte(kinds);
    for (int kind = 0; kind < kinds; ++kind) {
        // A guest loses no cargo of his own and reads 0. For 300 taken, the attacker reads 300 and
        // the defender -300.
        auto taken = type == ProtectOther ? 0 : static_cast<int>(voyage.cargo[static_cast<std::size_t>(kind)]);
        details.writeByte(kind + 1);
        details.writeInt(isDefence ? -taken : taken);
    }
    fight.battle.writeReport(details, type);
    details.writeShort(0); // feats
    return details;
}

// The report carries the time at which the voyage ended, not the time of writing. It is added
// first, since the news below needs its id.
void mail(PlayerState& player, const FightAtSea& fight, FightType type, const std::string& other)
{
    MailState& report = player.addMail({ .type = reportMail,
        .sentAt = fight.voyage.endsAt,
        .kind = battleReport,
        .fightType = type,
        .islandSid = fight.voyage.islandSid,
        .target = other });
    report.setDetails(detailsOf(fight, type));
    player.news.reports.insert(report.id);
}

} // namespace

void mailReports(const FightAtSea& fight)
{
    bool isHome = fight.voyage.islandSid == 0;
    std::string target = fight.defender ? fight.defender->name : std::string();
    mail(fight.attacker, fight, isHome ? AttackHome : fight.defender ? AttackHeldIsland : AttackIsland, target);
    // A guest decides the type before the place does. An island without a holder has no defender,
    // and then nobody gets this mail.
    if (fight.defender)
        mail(*fight.defender, fight, fight.guest ? ProtectedHome : isHome ? DefendHome : DefendIsland, fight.attacker.name);
    if (fight.guest)
        mail(*fight.guest, fight, ProtectOther, fight.attacker.name);
}

} // namespace practice
