/*
 * Builds battle, scouting and spy reports by the same road that they take in play. Each report is
 * first written into a buffer, partly by hand and partly by the practice server's classes, and
 * then taken in by the game's own reader. The reader consumes the fields in sequence, so the order
 * and width of the writes have to match what it expects. The mails use fixed fleets and times; the
 * spy duel depends on its seed and on the clock.
 */
#include "stage/Reports.h"

#include "client/ClientHelpers.h"
#include "common/FightKind.h"
#include "game/spy/spySystem.h"
#include "server/mail/MailState.h"
#include "server/sea/BattleReport.h"
#include "server/spies/SpyDuel.h"

using namespace engine;

// Numbers the entries from 0 in the order of the sids, since the size is read before the entry is
// added: { 10004, 10014 } with a count of 22 gives { 0, 10004, 22 } and { 1, 10014, 22 }.
practice::BattleSide::Fleet fleetOf(std::initializer_list<int> sids, int count)
{
    practice::BattleSide::Fleet ships;
    for (int sid : sids)
        ships.push_back({ static_cast<int>(ships.size()), sid, count });
    return ships;
}

Ref<Email> defenceMail()
{
    practice::BattleSide attacker { "Red Anna", 31, { fleetOf({ 10004, 10014, 10025 }, 22) } };
    practice::BattleSide defender { "Captain Practice", 24, { fleetOf({ 10003, 10012, 10022, 10031 }, 20) } };
    // Gives the attacker six officers, one at each location from 1 to 6, with the sids 60005,
    // 60010 and so on up to 60030.
    for (int place = 1; place <= 6; ++place)
        attacker.officers.push_back({ .id = place, .sid = 60000 + 5 * place, .rank = 2, .level = 20, .location = place });
    defender.officers.push_back({ .id = 7, .sid = 60001, .level = 4, .location = 2 });
    practice::Battle battle(attacker, defender, 3);
    practice::BattleReport report;
    report.fightType = ReportKind::DefendHome;
    // The report is told from the defender's side, so he has won if the attacker hasn't.
    report.isWon = !battle.attackerWins();
    report.attacker = "Red Anna";
    report.attackerAlliance = "Sea Wolves";
    report.attackerCell = 4242;
    report.defender = report.target = "Captain Practice";
    report.targetCell = 180300;
    report.honour = -4;
    report.feats = 7;
    report.rewards = { { 6, 480 }, { 10, 800 } };
    report.resources = { { 1, -1250 }, { 2, -2500 }, { 5, -6250 } };
    report.prosperity = { { { 4200, 5000 }, { 900, 3000 } } };
    report.prosperityLost = 120;
    client::IoBuffer buffer;
    report.write(buffer, battle);
    auto mail = make<Email>();
    mail->setType(Email::Report);
    mail->setSendTime(1'780'000'000);
    mail->readFightDetail(&buffer);
    return mail;
}

Ref<Email> scoutMail()
{
    client::IoBuffer buffer;
    buffer.writeShort(0);
    buffer.writeInt(180300);
    buffer.writeUtf("Red Anna");
    for (long long amount : { 120000, 84000, 9300, 410, 1250000 })
        buffer.writeLongLong(amount);
    // Has to agree with the number of rounds below, as the reader learns from it how many entries
    // follow. The last round writes 3, 10033 and 43.
    buffer.writeByte(4);
    for (int slot = 0; slot < 4; ++slot) {
        buffer.writeByte(slot);
        buffer.writeShort(10003 + 10 * slot);
        buffer.writeShort(40 + slot);
    }
    buffer.writeUtf("");
    buffer.writeUtf("Sea Wolves");
    buffer.writeByte(0);
    buffer.writeInt(0);
    buffer.writeShort(0);
    auto mail = make<Email>();
    mail->setType(Email::Report);
    mail->setFightReportType(Email::Scout);
    mail->setSendTime(1'780'000'000);
    mail->readScoutDetail(&buffer);
    return mail;
}

// Takes the same cell and name as scoutMail(), but the mail has another report type and a reader
// of its own, which expects far fewer fields.
Ref<Email> returnMail()
{
    client::IoBuffer buffer;
    buffer.writeByte(7);
    buffer.writeShort(0);
    buffer.writeInt(180300);
    buffer.writeUtf("Red Anna");
    auto mail = make<Email>();
    mail->setType(Email::Report);
    mail->setFightReportType(Email::Return);
    mail->setSendTime(1'780'000'000);
    mail->readReturnDetail(&buffer);
    return mail;
}

Ref<Email> arenaMail()
{
    // Here Captain Practice is the attacker, unlike in defenceMail(), so the attacker's victory is
    // his own and is written below without a negation.
    practice::Battle battle({ "Captain Practice", 24, { fleetOf({ 10005, 10014, 10024 }, 30) } },
        { "Red Anna", 31, { fleetOf({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeInt(212);
    buffer.writeInt(198);
    buffer.writeUtf("Red Anna");
    buffer.writeBoolean(battle.attackerWins());
    practice::writeRewards(buffer, { { 6, 480 }, { 10, 800 }, { 8, 2, 2001 } });
    battle.writeReport(buffer, ReportKind::Challenge);
    auto mail = make<Email>();
    mail->setType(Email::ArenaReport);
    mail->setFightType(ReportKind::Challenge);
    mail->setSendTime(1'780'000'000);
    // The version tells the reader in which format the awards come, so it has to fit what
    // writeRewards() has written.
    mail->readChallengeFightDetail(&buffer, AwardObj::currentVersion);
    return mail;
}

Ref<Email> crossServerMail()
{
    practice::Battle battle({ "Captain Practice", 24, { fleetOf({ 10005, 10014, 10024 }, 30) } },
        { "Red Anna", 31, { fleetOf({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeInt(1);
    buffer.writeInt(1'780'000'000);
    // The attacker comes first and then the defender, each with three texts and a short.
    for (const char* name : { "Captain Practice", "Red Anna" }) {
        for (const char* text : { name, "Coral Bay", "de" })
            buffer.writeUtf(text);
        buffer.writeShort(24);
    }
    buffer.writeBoolean(battle.attackerWins());
    for (float lost : { 0.125f, 1.f })
        buffer.writeFloat(lost);
    // A count precedes the pairs of sid and lost ships, so a side without losses is written as a
    // single 0.
    for (practice::Battle::Side side : { practice::Battle::Attacker, practice::Battle::Defender }) {
        buffer.writeByte(static_cast<int>(battle.lost(side).size()));
        for (auto [sid, count] : battle.lost(side)) {
            buffer.writeShort(sid);
            buffer.writeShort(count);
        }
    }
    // The events get a buffer of their own, because writeData() takes a finished block together
    // with its length, which top() gives once they are all written.
    client::IoBuffer events;
    battle.writeEvents(events);
    buffer.writeBoolean(true);
    buffer.writeData(events.getArray(), events.top());
    buffer.writeInt(0);
    buffer.writeInt(0);
    auto mail = make<Email>();
    mail->setType(Email::CrossServerReport);
    mail->readCrossServerFightDetail(&buffer);
    return mail;
}

Ref<spyFightManager> spyReport(unsigned seed)
{
    constexpr int first = 101; // the sid of the first spy
    using Fighter = practice::SpyDuel::Fighter;
    // The first fighter carries the id of the player's real spy, so the spy system must already
    // know the one with sid 101.
    practice::SpyDuel duel(Fighter { "Admiral", spySystem::instance().getOneSpyBySid(first)->getTheId(), first, 5, 4200, 210, 90 },
        Fighter { "Commodore Thrale", 7, 104, 4, 3900, 190, 110 }, seed);
    practice::MailState report;
    // 5000 seconds are 1 hour, 23 minutes and 20 seconds, so the duel lies in the recent past
    // whenever the test runs.
    report.details = duel.write(client::currentTimeSeconds() - 5000);
    client::IoBuffer buffer;
    buffer.writeByte(spyFightReportInfo::Attack);
    buffer.writeInt(1);
    std::string details = report.getDetails();
    buffer.write(details.data(), static_cast<int>(details.size()));
    auto read = make<spyFightManager>();
    read->bytesReadSpyBattleData(&buffer);
    return read;
}
