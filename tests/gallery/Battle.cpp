#include "common/FightKind.h"
#include "gallery/GamePage.h"

#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "game/mail/EmailPort.h"
#include "sample/island/Troop.h"
#include "server/sea/BattleReport.h"

using namespace engine;
using practice::BattleSide;

namespace {

BattleSide::Fleet fleet(std::initializer_list<int> sids, int count)
{
    BattleSide::Fleet ships;
    for (int sid : sids)
        ships.push_back({ static_cast<int>(ships.size()), sid, count });
    return ships;
}

// Lets the practice server's code fight a battle, and replays it as the game would replay the server's answer.
void play(BattleSide enemy, int fightType, BattleSide::Fleet own, int stars)
{
    int fleets = static_cast<int>(enemy.fleets.size());
    practice::Battle battle({ "Captain Practice", 24, { std::move(own) } }, std::move(enemy), 7);
    client::IoBuffer reply;
    battle.write(reply, fightType);
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    info->set("battleStarRank", make<Integer>(stars));
    info->set("defenceFleetNum", make<Integer>(fleets));
    FightManager::instance()->init(info, events, { { 6, 1250 }, { 5, 40000 }, { 1, 8200 }, { 8, 2, 2001 } });
}

// The report that the player gets of an attack on his port
Ref<Email> defence()
{
    practice::BattleSide attacker { "Red Anna", 31, { fleet({ 10004, 10014, 10025 }, 22) } };
    practice::BattleSide defender { "Captain Practice", 24, { fleet({ 10003, 10012, 10022, 10031 }, 20) } };
    for (int place = 1; place <= 6; ++place)
        attacker.officers.push_back({ .id = place, .sid = 60000 + 5 * place, .rank = 2, .level = 20, .location = place });
    defender.officers.push_back({ .id = 7, .sid = 60001, .level = 4, .location = 2 });
    practice::Battle battle(attacker, defender, 3);
    practice::BattleReport report;
    report.fightType = ReportKind::DefendHome;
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

Ref<Email> scouted()
{
    client::IoBuffer buffer;
    buffer.writeShort(0);
    buffer.writeInt(180300);
    buffer.writeUtf("Red Anna");
    for (long long amount : { 120000, 84000, 9300, 410, 1250000 })
        buffer.writeLongLong(amount);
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
    EmailPort::getPort()->addEmail(mail, false);
    return mail;
}

Ref<Email> returned()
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

Ref<Email> torpedoStrike()
{
    practice::Battle battle({ "Captain Practice", 24, { fleet({ 10005, 10014, 10024 }, 30) } },
        { "Red Anna", 31, { fleet({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeInt(AwardObj::currentVersion);
    battle.writeReport(buffer, ReportKind::OwnTorpedo);
    auto mail = make<Email>();
    mail->setType(Email::TorpedoReport);
    mail->setFightReportType(ReportKind::OwnTorpedo);
    mail->setTitleTargetName("Red Anna");
    mail->setSendTime(1'780'000'000);
    mail->readTorpedoDetail(&buffer);
    return mail;
}

Ref<Email> challenge()
{
    practice::Battle battle({ "Captain Practice", 24, { fleet({ 10005, 10014, 10024 }, 30) } },
        { "Red Anna", 31, { fleet({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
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
    mail->readChallengeFightDetail(&buffer, AwardObj::currentVersion);
    return mail;
}

Ref<Email> raid()
{
    practice::Battle battle({ "Red Anna", 24, { fleet({ 10005, 10014, 10024 }, 30) } },
        { "Captain Practice", 31, { fleet({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeUtf("Red Anna");
    buffer.writeBoolean(!battle.attackerWins());
    practice::writeRewards(buffer, { { 5, 12'000 }, { 1, 8'000 }, { 10, 12 } });
    battle.writeReport(buffer, ReportKind::Raided);
    auto mail = make<Email>();
    mail->setType(Email::PlunderReport);
    mail->setFightType(ReportKind::Raided);
    mail->setSendTime(1'780'000'000);
    mail->readPlunderFightDetail(&buffer, AwardObj::currentVersion);
    return mail;
}

Ref<Email> betweenServers()
{
    practice::Battle battle({ "Captain Practice", 24, { fleet({ 10005, 10014, 10024 }, 30) } },
        { "Red Anna", 31, { fleet({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeInt(1);
    buffer.writeInt(1'780'000'000);
    for (const char* name : { "Captain Practice", "Red Anna" }) {
        for (const char* text : { name, "Coral Bay", "de" })
            buffer.writeUtf(text);
        buffer.writeShort(24);
    }
    buffer.writeBoolean(battle.attackerWins());
    for (float lost : { 0.125f, 1.f })
        buffer.writeFloat(lost);
    for (practice::Battle::Side side : { practice::Battle::Attacker, practice::Battle::Defender }) {
        buffer.writeByte(static_cast<int>(battle.lost(side).size()));
        for (auto [sid, count] : battle.lost(side)) {
            buffer.writeShort(sid);
            buffer.writeShort(count);
        }
    }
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

std::function<void(Layer&)> report(const char* reader, Ref<Email> (*make)())
{
    return [=](Layer& stage) {
        asPlayer(stage, [=](Node&) {
            Ref<Email> mail = make();
            openScreen(reader, mail.get());
        });
    };
}

Page battleReport("Battle report", report("ReadFightReportBorder", defence));
Page scoutReport("Battle scout report", report("ReadScoutBorder", scouted));
Page returnReport("Battle return report", report("ReadReturnReport", returned));
Page torpedoReport("Battle torpedo report", report("ReadFightReportBorder", torpedoStrike));
Page arenaReport("Battle arena report", report("ReadChallengeFightReportBorder", challenge));
Page raidReport("Battle convoy report", report("ReadChallengeFightReportBorder", raid));
Page crossServerReport("Battle cross-server report", report("ReadCrossServerFightReportBorder", betweenServers));
Page won("Battle", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        play({ "Iron Corsairs", 22, { fleet({ 10003, 10012, 10023, 10002, 10032, 10021 }, 30) } }, BattleKind::Campaign,
            fleet({ 10005, 10014, 10024, 10006, 10035, 10071 }, 34), 3);
    });
});
void showResult(int fightType, std::size_t rewards, int stars = 0, bool isWon = true)
{
    auto info = make<Dictionary>();
    info->set("fightType", make<Integer>(fightType));
    info->set("fightResult", make<Integer>(isWon));
    info->set("battleStarRank", make<Integer>(stars));
    info->set("attackName", make<String>("Red Anna"));
    info->set("personalboss_hurt_value", make<Double>(1250000));
    for (const char* side : { "ownLosses", "otherLosses" }) {
        auto losses = make<Array>();
        losses->add(make<String>("Captain Practice"));
        for (int tier = 1; tier <= 9; ++tier)
            for (int kind : { 0, 10 })
                losses->add(make<Troop>(10000 + kind + tier, 12 * tier));
        info->set(side, losses);
    }
    std::vector<AwardObj> awards { { 6, 1250 }, { 5, 40000 }, { 1, 8200 }, { 8, 2, 2001 }, { 8, 2, 2021 }, { 2, 500 }, { 3, 70 }, { 4, 7 },
        { 7, 10 }, { 10, 5 }, { 13, 3 }, { 18, 20 } };
    awards.resize(rewards);
    FightReplay::Conditions conditions;
    if (fightType == BattleKind::GreatChannel)
        conditions = { { 801, { 62, 50, true } }, { 803, { 4, 10, false } } };
    FightManager::instance()->init(info, {}, awards, conditions);
}

Page sevenRewards("Battle seven rewards", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::Ruins, 7, 3); }); });
Page twoStars("Battle with two stars", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::Ruins, 4, 2); }); });
Page greatChannel(
    "Battle in the great channel", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::GreatChannel, 12); }); });
Page betweenOthers(
    "Battle between others", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::NewAllianceWar, 0); }); });
Page leviathan("Battle with the Leviathan", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::King, 0); }); });
Page losses("Battle losses", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::AllianceIsland, 0); }); });
Page defeat(
    "Battle losses of a defeat", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::AllianceIsland, 0, 0, false); }); });
Page arenaLost("Arena lost", [](Layer& stage) { asPlayer(stage, [](Node&) { showResult(BattleKind::Arena, 0, 0, false); }); });
// Shows officers' skills in a battle. The page adds these events itself.
Page officer("Battle officer", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        practice::Battle battle(
            { "Captain Practice", 24, { fleet({ 10005, 10014 }, 30) } }, { "Iron Corsairs", 22, { fleet({ 10005, 10014 }, 30) } }, 7);
        client::IoBuffer reply;
        battle.write(reply, BattleKind::Arena);
        auto info = make<Dictionary>();
        FightManager::Events events;
        FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
        for (int side : { 1, 0 }) {
            auto state = make<FightEvent>(FightEvent::STATE_ADD_BY_OFFICER);
            auto order = make<FightEvent>(FightEvent::OFFICER_SKILL);
            for (const Ref<FightEvent>& event : { state, order })
                event->setSkillSid(side == 0 ? 5009 : 5111);
            order->setActorUid(side);
            order->setOfficerStyle(4 + side);
            state->setTargetUid(1 - side);
            events.insert(events.begin() + 1, { order, state });
        }
        FightManager::instance()->init(info, events);
    });
});
Page lost("Battle lost", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        play({ "Iron Corsairs", 40, { fleet({ 10009, 10019, 10029, 10074, 10039, 10086 }, 30) } }, BattleKind::Campaign,
            fleet({ 10001, 10011, 10022 }, 12), 0);
    });
});
Page fleets("Battle of fleets", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        BattleSide enemy { "Ruins guard", 30,
            { fleet({ 10002, 10003 }, 8), fleet({ 10012, 10013, 10021 }, 9), fleet({ 10032, 10031 }, 9) } };
        play(std::move(enemy), BattleKind::Ruins, fleet({ 10007, 10017, 10027, 10008, 10037, 10028 }, 30), 2);
    });
});

} // namespace
