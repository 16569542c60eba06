/*
 * Registers gallery pages for battle reports, fights and battle results. Report pages make a mail
 * when the page opens and hand it to a reader screen chosen by name. Fight pages let
 * practice::Battle write its outcome into a buffer, have FightManager read that buffer back into a
 * dictionary and a list of events, and start the replay with FightManager::init. Result pages skip
 * the fight: showResult fills the dictionary by hand and passes no events.
 */
#include "common/FightKind.h"
#include "gallery/GamePage.h"

#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "game/mail/EmailPort.h"
#include "sample/island/Troop.h"
#include "server/sea/BattleReport.h"
#include "stage/Reports.h"

using namespace engine;
using practice::BattleSide;

namespace {

// Lets the practice server's code fight a battle, and replays it as the game would replay the server's answer.
void play(BattleSide enemy, int fightType, BattleSide::Fleet own, int stars)
{
    // Counted before enemy is moved into the battle, because its fleets can't be relied on after
    // that.
    int fleets = static_cast<int>(enemy.fleets.size());
    practice::Battle battle({ "Captain Practice", 24, { std::move(own) } }, std::move(enemy), 7);
    client::IoBuffer reply;
    // The reply has no field names, so this writer and the reader below must agree on the order
    // and width of every value.
    battle.write(reply, fightType);
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    // The stars come from the caller and are not worked out from the fight. Whoever changes the
    // fleets of a page must check that its stars still fit the outcome.
    info->set("battleStarRank", make<Integer>(stars));
    info->set("defenceFleetNum", make<Integer>(fleets));
    // The rewards are the same for each call, whether the page shows a victory or a defeat.
    FightManager::instance()->init(info, events, { { 6, 1250 }, { 5, 40000 }, { 1, 8200 }, { 8, 2, 2001 } });
}

// Puts the mail into the port before returning it, which torpedoStrike and raid don't do: their
// mails are known only to the screen that opens them.
Ref<Email> scouted()
{
    Ref<Email> mail = scoutMail();
    EmailPort::getPort()->addEmail(mail, false);
    return mail;
}

// Builds the mail by writing a report and letting Email read it back. The award version goes into
// the buffer first, since readTorpedoDetail gets nothing but the buffer; raid passes the version
// as an argument instead.
Ref<Email> torpedoStrike()
{
    practice::Battle battle({ "Captain Practice", 24, { fleetOf({ 10005, 10014, 10024 }, 30) } },
        { "Red Anna", 31, { fleetOf({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeInt(AwardObj::currentVersion);
    battle.writeReport(buffer, ReportKind::OwnTorpedo);
    auto mail = make<Email>();
    mail->setType(Email::TorpedoReport);
    mail->setFightReportType(ReportKind::OwnTorpedo);
    mail->setTitleTargetName("Red Anna");
    // A fixed time instead of the clock gives the mail the same time on each run.
    mail->setSendTime(1'780'000'000);
    mail->readTorpedoDetail(&buffer);
    return mail;
}

// Here the player is the second side and Red Anna the first. The values must be written in this
// order: name, outcome, rewards, report.
Ref<Email> raid()
{
    practice::Battle battle({ "Red Anna", 24, { fleetOf({ 10005, 10014, 10024 }, 30) } },
        { "Captain Practice", 31, { fleetOf({ 10003, 10012, 10022, 10031 }, 20) } }, 3);
    client::IoBuffer buffer;
    buffer.writeUtf("Red Anna");
    // Negated because the mail is the defender's: if the attacker wins, the player reads false.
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

// Returns a function that makes the mail only when the page is shown, inside asPlayer. Calling the
// maker while the pages are being constructed would run game code during static initialisation.
// The parameter `make` hides the engine's template of that name, so make() below calls the given
// maker.
std::function<void(Layer&)> report(const char* reader, Ref<Email> (*make)())
{
    return [=](Layer& stage) {
        asPlayer(stage, [=](Node&) {
            Ref<Email> mail = make();
            // The screen gets a bare pointer, so the local Ref has to hold the mail throughout the
            // call.
            openScreen(reader, mail.get());
        });
    };
}

Page battleReport("Battle report", report("ReadFightReportBorder", defenceMail));
Page scoutReport("Battle scout report", report("ReadScoutBorder", scouted));
Page returnReport("Battle return report", report("ReadReturnReport", returnMail));
Page torpedoReport("Battle torpedo report", report("ReadFightReportBorder", torpedoStrike));
Page arenaReport("Battle arena report", report("ReadChallengeFightReportBorder", arenaMail));
Page raidReport("Battle convoy report", report("ReadChallengeFightReportBorder", raid));
Page crossServerReport("Battle cross-server report", report("ReadCrossServerFightReportBorder", crossServerMail));
Page won("Battle", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // The fight is really worked out, so the three stars rest on the player's fleet being
        // strong enough, here 34 against 30.
        play({ "Iron Corsairs", 22, { fleetOf({ 10003, 10012, 10023, 10002, 10032, 10021 }, 30) } }, BattleKind::Campaign,
            fleetOf({ 10005, 10014, 10024, 10006, 10035, 10071 }, 34), 3);
    });
});
// Shows the end of a battle without fighting one. `rewards` is how many entries of the fixed award
// list are kept, from 0 to 12.
void showResult(int fightType, std::size_t rewards, int stars = 0, bool isWon = true)
{
    auto info = make<Dictionary>();
    info->set("fightType", make<Integer>(fightType));
    info->set("fightResult", make<Integer>(isWon));
    info->set("battleStarRank", make<Integer>(stars));
    info->set("attackName", make<String>("Red Anna"));
    info->set("personalboss_hurt_value", make<Double>(1250000));
    // Each side's array starts with a name, followed by 18 troops. Tier 1 gives 10001 and 10011
    // with 12 each, tier 9 gives 10009 and 10019 with 108 each. A reader must take the first
    // element as a String and the rest as Troop.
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
    // Cuts the list from the end: 4 keeps the awards up to item 2001, 7 those up to { 3, 70 }. A
    // number above 12 would append default awards.
    awards.resize(rewards);
    FightReplay::Conditions conditions;
    // One condition is met (62 of 50) and one is not (4 of 10). The flags are written out, not
    // derived from the numbers.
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
            { "Captain Practice", 24, { fleetOf({ 10005, 10014 }, 30) } }, { "Iron Corsairs", 22, { fleetOf({ 10005, 10014 }, 30) } }, 7);
        client::IoBuffer reply;
        battle.write(reply, BattleKind::Arena);
        auto info = make<Dictionary>();
        FightManager::Events events;
        FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
        // Both pairs go in at the same place, so the side inserted last comes first. The list ends
        // up as the first event, then order and state of side 0, order and state of side 1, and
        // the rest.
        for (int side : { 1, 0 }) {
            auto state = make<FightEvent>(FightEvent::STATE_ADD_BY_OFFICER);
            auto order = make<FightEvent>(FightEvent::OFFICER_SKILL);
            for (const Ref<FightEvent>& event : { state, order })
                event->setSkillSid(side == 0 ? 5009 : 5111);
            order->setActorUid(side);
            order->setOfficerStyle(4 + side);
            // The effect falls on the opponent: side 0 acts and side 1 receives the state, and the
            // other way round.
            state->setTargetUid(1 - side);
            // begin() + 1 needs at least one event from the battle. The order stands before the
            // state, so the skill is called before its effect appears.
            events.insert(events.begin() + 1, { order, state });
        }
        FightManager::instance()->init(info, events);
    });
});
Page lost("Battle lost", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        play({ "Iron Corsairs", 40, { fleetOf({ 10009, 10019, 10029, 10074, 10039, 10086 }, 30) } }, BattleKind::Campaign,
            fleetOf({ 10001, 10011, 10022 }, 12), 0);
    });
});
Page fleets("Battle of fleets", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        BattleSide enemy { "Ruins guard", 30,
            { fleetOf({ 10002, 10003 }, 8), fleetOf({ 10012, 10013, 10021 }, 9), fleetOf({ 10032, 10031 }, 9) } };
        // Three enemy fleets face one of the player's, so play stores 3 as defenceFleetNum.
        play(std::move(enemy), BattleKind::Ruins, fleetOf({ 10007, 10017, 10027, 10008, 10037, 10028 }, 30), 2);
    });
});

} // namespace
