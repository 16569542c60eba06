/*
 * Turns what happened to a fleet at sea into mails for the players concerned. For a fight,
 * mailReports hands a battle between players to countInWar, picks a kind of report for each side,
 * and lets mail build one for each player, told from his side with his own result, gains and
 * losses. The details are written when the mail is made and kept in it. A return without a fight
 * has shorter details, while a haul or a fleet sent back from guard becomes a plain letter from
 * the harbour master.
 */
#include "server/mail/FightMails.h"

#include "common/MapGrid.h"
#include "engine/base/Format.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Wars.h"
#include "server/mail/MailboxState.h"
#include "server/marquee/RunningNews.h"
#include "server/sea/BattleReport.h"

#include <iterator>

namespace practice {

namespace {

using enum ReportKind::Value;

std::string islandName(int sid)
{
    const Template* island = Catalog::shipped().find("islandFactory", sid);
    return island ? island->text("name") : std::string(); // a key, which the game translates
}

std::string allianceOf(const PlayerState& player) { return player.realm->part<AlliancesState>().nameOf(player.id); }

bool isDefence(ReportKind::Value type) { return isOneOf(type, { DefendHome, DefendIsland, ProtectedHome, ProtectOther }); }

client::IoBuffer detailsOf(const FightAtSea& fight, ReportKind::Value type, bool isWon)
{
    const VoyageState& voyage = fight.voyage;
    std::string island = islandName(voyage.islandSid);
    BattleReport report;
    report.fightType = type;
    report.isWon = isWon;
    report.attacker = fight.attacker.name;
    report.attackerAlliance = allianceOf(fight.attacker);
    report.attackerCell = voyage.source;
    report.defender = fight.defender ? fight.defender->name : island;
    if (fight.defender)
        report.defenderAlliance = allianceOf(*fight.defender);
    report.target = voyage.islandSid ? island : report.defender;
    if (fight.guest)
        report.protector = fight.guest->name;
    report.targetCell = voyage.target;
    report.islandSid = voyage.islandSid;
    if (!isDefence(type))
        report.rewards = fight.rewards;
    // The player who held the island loses what his sunk fleet had gathered, so his report takes
    // its cargo instead of the attacker's.
    const auto& cargo = type == DefendIsland && fight.sunk ? fight.sunk->cargo : voyage.cargo;
    for (std::size_t kind = 0; kind < cargo.size(); ++kind) {
        // The same cargo counts as a gain or a loss: 500 of a kind are 500 for the attacker, -500
        // for the defender and 0 for the guest who helped him. Kinds are numbered from 1 in the
        // report.
        int taken = type == ProtectOther ? 0 : static_cast<int>(cargo[kind]);
        report.resources[static_cast<int>(kind) + 1] = isDefence(type) ? -taken : taken;
    }
    if (fight.defender)
        report.prosperity = { { { fight.attacker.prosperity, fight.attacker.mostProsperity },
            { fight.defender->prosperity, fight.defender->mostProsperity } } };
    report.prosperityLost = fight.prosperityLost;
    client::IoBuffer details;
    report.write(details, fight.battle);
    return details;
}

std::string newsOf(const FightAtSea& fight, ReportKind::Value type, bool isWon)
{
    const int island = fight.voyage.islandSid;
    // Without an island, the fight was at a home and needs a defender, whose name is used. An
    // island's name is looked up here, because the news is finished text and not a key.
    const std::string place = island ? Catalog::shipped().rules("objects").text(islandName(island)) : fight.defender->name + "'s port";
    if (!isDefence(type))
        return (isWon ? "Your fleet has won at " : "Your fleet has lost at ") + place + ".";
    const std::string own = isOneOf(type, { DefendHome, ProtectedHome }) ? "Your port" : "Your fleet at " + place;
    return own + (isWon ? " has beaten " + fight.attacker.name + " off." : " has lost to " + fight.attacker.name + ".");
}

void mail(PlayerState& player, const FightAtSea& fight, ReportKind::Value type, const std::string& other)
{
    // The two sides see opposite results: if the attacker wins, his own report says won (true !=
    // false) and the defender's says lost (true != true).
    const bool isWon = fight.battle.attackerWins() != isDefence(type);
    MailState& report = addMail(player,
        { .type = MailType::Report,
            .sentAt = fight.voyage.endsAt,
            .kind = MailType::Fight,
            .fightType = type,
            .islandSid = fight.voyage.islandSid,
            .target = other,
            .isWon = isWon });
    report.setDetails(detailsOf(fight, type, isWon));
    // As long as the id is in news.reports, the pages and counts in MailCommands.cpp leave the
    // mail out.
    player.news.reports.insert(report.id);
    if (type != AttackBoss) // a fight against a boss counts as lost even if the player has done well, so no news tells of it
        player.realm->push(player, runningNews(newsOf(fight, type, isWon)));
}

} // namespace

void mailReports(const FightAtSea& fight)
{
    bool isHome = fight.voyage.islandSid == 0;
    if (fight.defender)
        countInWar(*fight.attacker.realm, fight.attacker, *fight.defender, fight.battle, fight.voyage.endsAt);
    std::string target = fight.defender ? fight.defender->name : std::string();
    const Template* island = Catalog::shipped().find("islandFactory", fight.voyage.islandSid);
    ReportKind::Value wild = island && island->kind == "bossIsland" ? AttackBoss : AttackIsland;
    // Home goes first, then an island held by a player, then a wild one. For the defender, a guest
    // decides before the place does.
    mail(fight.attacker, fight, isHome ? AttackHome : fight.defender ? AttackHeldIsland : wild, target);
    if (fight.defender)
        mail(*fight.defender, fight, fight.guest ? ProtectedHome : isHome ? DefendHome : DefendIsland, fight.attacker.name);
    if (fight.guest)
        mail(*fight.guest, fight, ProtectOther, fight.attacker.name);
}

void mailReturn(PlayerState& owner, const VoyageState& voyage, ReportKind::Value type, const std::string& target)
{
    client::IoBuffer details;
    details.writeByte(type);
    details.writeShort(voyage.islandSid);
    details.writeInt(voyage.target);
    // The name follows for this one kind, so a reader must look at the type first.
    if (type == ReturnFromProtected)
        details.writeUtf(target);
    MailState& report = addMail(owner,
        { .type = MailType::Report, .sentAt = voyage.endsAt, .kind = MailType::Return, .fightType = type, .islandSid = voyage.islandSid });
    report.setDetails(details);
    owner.news.reports.insert(report.id);
}

void mailHaul(PlayerState& owner, const VoyageState& voyage)
{
    // In the order of voyage.cargo, which needs at least these six kinds. 300 of the first and 20
    // of the fifth make "300 metal and 20 gold".
    constexpr const char* goods[] { "%lld metal", "%lld oil", "%lld silicon", "%lld uranium", "%lld gold", "%lld gem(s)" };
    std::string haul;
    for (std::size_t kind = 0; kind < std::size(goods); ++kind)
        if (voyage.cargo[kind] > 0)
            haul += (haul.empty() ? "" : " and ") + engine::formatText(goods[kind], voyage.cargo[kind]);
    // Adds 1 to both, so that column 0 and row 4 are told as (1,5).
    const std::string place
        = engine::formatText("(%d,%d)", MapGrid::getColByindex(voyage.target) + 1, MapGrid::getRowByindex(voyage.target) + 1);
    deliver(owner,
        { .type = MailType::SystemMail,
            .title = "Back in port",
            .sender = "the harbour master",
            .text = "Your fleet is home from " + place + " and has unloaded " + haul + ".",
            .sentAt = voyage.endsAt });
}

void mailFarewell(PlayerState& owner, const PlayerState& host, int now)
{
    deliver(owner,
        { .type = MailType::SystemMail,
            .title = "Relieved from guard",
            .sender = "the harbour master",
            .text = host.name + " has sent the fleet home that you had lent for the defence of the port.",
            .sentAt = now });
}

} // namespace practice
