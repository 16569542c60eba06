/*
 * Answers the game's requests about spies, from hiring, equipment and ranks to skills, trips and
 * reports. A table at the end ties a request type to a handler, which reads its arguments from the
 * request body in a fixed order, checks them and throws a Refusal if the player may not do this.
 * What passes changes the player's SpiesState, and the answer goes into the reply, partly also
 * into the player's news. Changes that can shift a spy's greatest HP go through one helper, and
 * skills share one entry point that picks the function for a skill and takes the payment.
 */
#include "server/spies/SpyCommands.h"

#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/MapGrid.h"
#include "common/OpeningLevels.h"
#include "common/ServiceSid.h"
#include "common/SpyRules.h"
#include "engine/base/Format.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/chat/ChatRoom.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Neighbours.h"
#include "server/sea/Sea.h"
#include "server/spies/SpiesState.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int firstGear = 12; // spy gear for the first spy, enough for two promotions

const Template& rules() { return Catalog::shipped().rules("SpySystemFactory"); }

// Reads the spy's id from the body, so a handler must call this exactly where the id stands in the
// message. An id that the player's own spies lack ends the request here, so the handlers get a
// reference and need no null check.
SpyState& spyOf(CommandRequest& request)
{
    if (SpyState* spy = request.player().part<SpiesState>().find(request.body.readInt()))
        return *spy;
    throw Refusal("not_now");
}

void sendState(CommandRequest& request) { writeSpies(request.player(), request.reply, now()); }

// Keeps the spy's lost HP the same while `change` makes him stronger or weaker.
template <class Change> void change(CommandRequest& request, SpyState& spy, Change change)
{
    // The difference between the new and the old maximum is added to the HP. A spy with 80 of 100
    // whose maximum rises to 120 has 100 afterwards. If the maximum falls from 100 to 80, a spy
    // with 10 HP would drop to -10, so he keeps 1 instead.
    int before = spy.mostHp();
    change();
    spy.hp = std::max(spy.hp + spy.mostHp() - before, 1);
    request.player().part<SpiesState>().news.growth.insert(spy.id);
}

void unlock(CommandRequest& request)
{
    PlayerState& player = request.player();
    SpiesState& spies = player.part<SpiesState>();
    int sid = request.body.readUnsignedShort();
    if (sid != spies.unlockable() || player.level < OpeningLevels::spies)
        throw Refusal("not_now");
    // This must come before the hiring, so that the gear goes to a player who has no spy yet.
    if (spies.hired.empty())
        player.addProp(ItemSid::spyGear, firstGear);
    spies.hire(sid, player.id, now());
    sendState(request);
}

void raiseEquipment(CommandRequest& request)
{
    SpyState& spy = spyOf(request);
    int sid = request.body.readUnsignedShort();
    auto piece = spy.equipment.find(sid);
    if (piece == spy.equipment.end() || piece->second >= Catalog::shipped().find("SpySystemFactory", sid)->number("maxLevel"))
        throw Refusal("not_now");
    // A piece can't outgrow its spy. With a spy of level 7, a piece of level 6 may still rise to
    // 7, and then the spy has to grow first.
    if (piece->second >= spy.level)
        throw Refusal("spy_equip_limit_tip");
    // The present level of the piece picks the price, so the payment has to come before the change
    // that raises the level. The reply gets the level after it, so the game sees the new one.
    request.player().payProp(ItemSid::spyGear, rules().at("equipmentLvUpNeedMaterial", piece->second));
    request.reply.writeInt(spy.id);
    request.reply.writeShort(sid);
    change(request, spy, [&] { ++piece->second; });
    request.reply.writeByte(piece->second);
}

void buyExperience(CommandRequest& request)
{
    SpyState& spy = spyOf(request);
    PlayerState& player = request.player();
    // A reference, so that the increment below counts the purchase in the player's state. Price
    // and extra minutes are both picked by the count before this purchase and must be read before
    // it rises.
    int& bought = player.part<SpiesState>().purchases;
    if (spy.level >= spy.levelLimit() || bought >= rules().at("vipSpeedUpBuyCount", player.vipLevel()))
        throw Refusal("not_now");
    player.payGems(rules().at("spyGetExpSpeedUpPrice", bought));
    // The minutes are turned into experience at the spy's own rate. With 60 basic and 30 extra
    // minutes, a spy who gains 5 a minute gets 450.
    int minutes = rules().number("basisSpeedUpGetExpTime") + rules().at("additonalSpeedUpGetExpTime", bought);
    int before = spy.level;
    spy.gain(minutes * spy.expGain());
    ++bought;
    player.part<SpiesState>().news.growth.insert(spy.id); // a new level raises the spy's HP, too
    request.reply.writeBoolean(spy.level > before);
    request.reply.writeInt(spy.id);
    request.reply.writeByte(spy.level);
    request.reply.writeInt(spy.exp);
    request.reply.writeByte(bought);
}

void raiseRank(CommandRequest& request)
{
    constexpr int patrolRank = 2;
    SpyState& spy = spyOf(request);
    // The list starts with the promotion from rank 1, hence the 1 taken off. A single piece below
    // the needed level is enough to refuse the promotion.
    int needed = rules().at("rankNeedEquipmentLevel", spy.rank - 1);
    bool isEquipped = std::ranges::all_of(spy.equipment, [needed](const auto& piece) { return piece.second >= needed; });
    if (spy.rank >= spy.data().number("maxRank") || spy.level < spy.levelLimit() || !isEquipped)
        throw Refusal("spy_rank_limit_equip");
    SpiesState& spies = request.player().part<SpiesState>();
    // Kept because a promotion can make another spy available for hire. The reply names him only
    // if this promotion has changed the answer, and otherwise carries 0.
    int before = spies.unlockable();
    change(request, spy, [&] { ++spy.rank; });
    spy.gain(0); // experience that was surplus in the old rank can now bring levels
    // The second rank brings the skill Patrol, which dispatch demands of a spy before he may
    // travel. Other ranks add no skill here, which the reply tells as 0.
    int skill = spy.rank == patrolRank ? SpyState::Patrol : 0;
    if (skill)
        spy.skills.push_back({ skill });
    request.reply.writeInt(spy.id);
    request.reply.writeByte(spy.rank);
    request.reply.writeShort(skill);
    request.reply.writeShort(spies.unlockable() != before ? spies.unlockable() : 0);
}

// Gives the spy another skill of the same colour, for gems, or his first one of that colour for nothing.
void changeSkill(CommandRequest& request)
{
    constexpr int violet = 4, red = 6;
    constexpr const char* candidates[] { "infoNeedSkillSidRank_4", "infoNeedSkillSidRank_5", "infoNeedSkillSidRank_6" };
    SpyState& spy = spyOf(request);
    PlayerState& player = request.player();
    int quality = request.body.readShort();
    if (quality < violet || quality > red || spy.rank < quality)
        throw Refusal("not_now");
    // The place from 0 to 2 picks both the list of candidates and the price. Quality 5, for
    // example, gives place 1, so the second list and 60 gems.
    auto place = static_cast<std::size_t>(quality - violet);
    std::vector<int> sids = rules().list(candidates[place]);
    auto held = std::ranges::find_if(
        spy.skills, [quality](const auto& skill) { return Catalog::shipped().find("SpySkill", skill.sid)->number("Quality") == quality; });
    if (held != spy.skills.end()) {
        player.payGems(SpiesState::changePrices[place]);
        // Without the held skill among the candidates, a paid exchange can't end with the same
        // skill again.
        std::erase(sids, held->sid);
    }
    int sid = pick(sids);
    // The iterator found above is still valid here, as nothing has touched the list of skills
    // since. Overwriting the entry also sets its end back to 0, so the new skill doesn't inherit
    // the time of the old one.
    change(request, spy, [&] {
        if (held == spy.skills.end())
            spy.skills.push_back({ sid });
        else
            *held = { sid };
    });
    // Drops a running search together with the islands found, so nothing of it carries over to the
    // new red skill.
    if (quality == red)
        spy.assault = {};
    request.reply.writeInt(spy.id);
    request.reply.writeByte(quality);
    request.reply.writeShort(sid);
    // This skill works through a service of the player, not through an end kept with the skill.
    // The service may have been started before the exchange, so the game needs the seconds that
    // are left of it.
    if (sid == SpyState::HomingSignal)
        request.reply.writeInt(
            player.services.contains(ServiceSid::homingSignal) ? player.services.at(ServiceSid::homingSignal) - now() : 0);
}

// Trainings may not change while the spy patrols or is at his target. A spy on his way there or
// back passes.
void checkFree(const SpyState& spy)
{
    if (spy.work == SpyState::SPY_STATE_PATROLLING || spy.work == SpyState::SPY_STATE_AT_TARGET)
        throw Refusal("spy_at_work");
}

void train(CommandRequest& request)
{
    SpyState& spy = spyOf(request);
    int sid = request.body.readShort();
    auto typeOf = [](int training) { return Catalog::shipped().find("SpySkill", training)->number("trainingType"); };
    std::vector<int> offered = spy.data().list("spyTraingSid");
    checkFree(spy);
    // A spy holds at most one training of a type, so this refuses a second one of the same type as
    // well as the same one again, until the trainings are reset. The offer is tested before the
    // types, so that the sid from the request is looked up only if the spy's data lists it.
    if (spy.rank < OpeningLevels::spyForTraining || std::ranges::count(offered, sid) == 0
        || std::ranges::any_of(spy.trained, [&](int training) { return typeOf(training) == typeOf(sid); }))
        throw Refusal("not_now");
    change(request, spy, [&] { spy.trained.insert(sid); });
    request.reply.writeInt(spy.id);
    request.reply.writeShort(sid);
}

void resetTrainings(CommandRequest& request)
{
    SpyState& spy = spyOf(request);
    checkFree(spy);
    // Refused before the payment, so that nobody spends gems on clearing an empty set.
    if (spy.trained.empty())
        throw Refusal("not_now");
    request.player().payGems(rules().number("resetTrainingCost"));
    change(request, spy, [&] { spy.trained.clear(); });
    request.reply.writeInt(spy.id);
}

void noteTraining(CommandRequest& request) { request.player().part<SpiesState>().hasTrained = request.body.readUnsignedByte() != 0; }
void noteGuideStep(CommandRequest& request) { request.player().part<SpiesState>().guideStep = request.body.readUnsignedByte(); }

// What each function below needs to let a spy use a skill. It returns what the answer tells: the seconds that the skill
// lasts, or the battles that it helps in.

struct Use {
    CommandRequest& request;
    PlayerState& player;
    SpyState& spy;
    // The spy has this skill, as useSkill checks that before it calls a function with this struct.
    int sid;
};

int lengthOf(int service) { return Catalog::shipped().find("serviceFactory", service)->number("remainTime"); }

int serve(const Use& use)
{
    const std::map<int, int> services { { 401, ServiceSid::borrowedPlans }, { 402, ServiceSid::borrowedBlueprints },
        { SpyState::HomingSignal, ServiceSid::homingSignal } };
    int service = services.at(use.sid);
    // A service that the player hasn't had yet starts as 0 here. The new time is counted from now
    // or from the end of the running service, whichever is later: with 600 seconds left and a
    // length of 3600, the player then has 4200.
    int& end = use.player.services[service];
    end = client::timeIn(lengthOf(service), std::max(end, now()));
    use.player.news.services = true;
    return end - now();
}

int doubleBattles(const Use& use)
{
    // The two skills fill separate counters, and repeated use adds up: skill 403 used twice from
    // zero leaves 16 battles. The returned value is a number of battles, not of seconds.
    bool isBetter = use.sid == 503;
    int& left = use.player.part<SpiesState>().doubledBattles[isBetter ? ServiceSid::greatInsideJob : ServiceSid::insideJob];
    left += isBetter ? 20 : 8;
    use.player.news.services = true;
    return left;
}

int patrol(const Use& use)
{
    constexpr int firstVisit = 40;
    SpyState& spy = use.spy;
    if (spy.work != SpyState::SPY_STATE_IDLE || !spy.isWhole())
        throw Refusal("spy_needs_rest");
    // isWhole lets a spy pass who lacks up to a hundredth of his HP, so the rest is filled up
    // here.
    spy.hp = spy.mostHp();
    spy.work = SpyState::SPY_STATE_PATROLLING;
    spy.targetName.clear();
    // A player without any reports gets his first visitor after 40 seconds, others after two
    // hours.
    expectVisitor(
        use.request.realm(), use.player, now() + (use.player.part<SpiesState>().reports.empty() ? firstVisit : timeBetweenVisits));
    return 0;
}

const PlayerState& targetOf(const Use& use)
{
    // The spy has to be at his target, not merely on the way. A target whom the realm no longer
    // finds leads to the same refusal, so the callers get an existing player.
    const PlayerState* target = use.spy.work == SpyState::SPY_STATE_AT_TARGET ? use.request.realm().find(use.spy.target) : nullptr;
    if (!target)
        throw Refusal("spy_needs_target");
    return *target;
}

// If the server plays the sabotaged neighbour, he sends a spy in return.
void provoke(const Use& use, const PlayerState& target)
{
    constexpr int wait = 90;
    // The visitor is of the same kind but weaker, by five levels and one rank, and comes after 90
    // seconds. A spy of level 12 and rank 4 brings one of level 7 and rank 3, and neither value
    // falls below 1.
    if (isLeftToServer(use.request.world, use.request.session->realm, target))
        use.player.part<SpiesState>().visits.push_back(
            { now() + wait, target.id, use.spy.sid, std::max(use.spy.level - 5, 1), std::max(use.spy.rank - 1, 1), ServiceSid::sabotage });
}

int sabotage(const Use& use)
{
    const PlayerState& found = targetOf(use);
    int service = use.sid == SpyState::GreatSabotage ? ServiceSid::greatSabotage : ServiceSid::sabotage;
    // A running great sabotage blocks both kinds, while a plain one blocks only another plain one,
    // so a great one can still be added to it.
    if (found.runningValue(service) != 0 || found.runningValue(ServiceSid::greatSabotage) != 0)
        throw Refusal("machines_broken"); // the target's machines are broken already, so the player would pay for little or nothing
    PlayerState& target = use.request.realm().changeable(found);
    // The time is set from now and not added to an earlier end, unlike in serve.
    target.services[service] = now() + lengthOf(service);
    target.news.services = true;
    provoke(use, target);
    return lengthOf(service);
}

int layTorpedo(const Use& use)
{
    constexpr int fuse = 10 * 60;
    const PlayerState& target = targetOf(use);
    // The pointer isn't null, since useSkill has refused spies without this skill. The end is kept
    // with the spy's skill, so he can't lay a second torpedo before the first one's time is up,
    // but another spy can lay his own.
    SpySkillState& torpedo = *use.spy.skill(SpyState::Torpedo);
    if (torpedo.endsAt > now())
        throw Refusal("mineBoom have");
    torpedo.endsAt = now() + fuse;
    provoke(use, target);
    return fuse;
}

int treat(const Use& use)
{
    use.spy.hp = use.spy.mostHp();
    use.player.part<SpiesState>().news.growth.insert(use.spy.id);
    return 0;
}

int pack(const Use& use)
{
    constexpr int lasts = 4 * 3600;
    int& end = use.spy.skill(SpyState::Suitcase)->endsAt;
    // The end moves inside the change because a running skill can raise the greatest HP, and the
    // HP must follow. Time still left is kept: with one hour left, the suitcase then lasts five
    // hours.
    change(use.request, use.spy, [&end] { end = client::timeIn(lasts, std::max(end, now())); });
    return end - now();
}

int searchIslands(const Use& use)
{
    if (use.spy.assault.left > 0)
        throw Refusal("not_now");
    // Replaces the whole state, so the islands of the last search are gone once a new one starts.
    // The first find is due after one interval of three minutes.
    use.spy.assault = { .left = SpyRules::mostFinds, .nextAt = now() + AssaultState::interval };
    // The entry has no cell, which tells the game that the search has begun.
    use.player.part<SpiesState>().news.finds.push_back({ use.spy.id, use.spy.assault.left, use.spy.assault.nextAt });
    return 0;
}

void useSkill(CommandRequest& request)
{
    // Pinpoint is missing from this table, since it needs a name from the request and has its own
    // branch below. Other skills that a player can use need an entry, because the lookup throws
    // for an unknown sid.
    static const std::map<int, int (*)(const Use&)> uses { { SpyState::Patrol, patrol }, { 401, serve }, { 402, serve },
        { SpyState::HomingSignal, serve }, { 403, doubleBattles }, { 503, doubleBattles }, { SpyState::Sabotage, sabotage },
        { SpyState::GreatSabotage, sabotage }, { SpyState::Torpedo, layTorpedo }, { SpyState::Treatment, treat },
        { SpyState::Suitcase, pack }, { SpyState::Assault, searchIslands } };
    SpyState& spy = spyOf(request);
    PlayerState& player = request.player();
    int sid = request.body.readUnsignedShort();
    if (!spy.skill(sid))
        throw Refusal("not_now");
    int price = Catalog::shipped().find("SpySkill", sid)->number("Price");
    // Checked before the skill works, because the payment comes after its effect, when a refusal
    // would be too late.
    if (player.resources[PlayerState::Gems] < price)
        throw Refusal("gem_lack");
    const PlayerState* found = sid == SpyState::Pinpoint ? request.realm().find(request.body.readUtf()) : nullptr;
    if (sid == SpyState::Pinpoint && !found)
        throw Refusal("spy_nobody_found");
    int value = found ? 0 : uses.at(sid)({ request, player, spy, sid });
    player.payGems(price); // the player pays only now, since a refused skill costs nothing
    request.reply.writeInt(spy.id);
    request.reply.writeShort(sid);
    request.reply.writeInt(value);
    if (!found)
        return;
    request.reply.writeByte(found->level);
    request.reply.writeByte(0);
    request.reply.writeInt(found->cell);
    request.reply.writeUtf(found->name);
    // The map counts columns and rows from 0, the message to the player from 1.
    const int column = MapGrid::getColByindex(found->cell) + 1, row = MapGrid::getRowByindex(found->cell) + 1;
    std::string place = engine::formatText("%s lives at %d, %d.", found->name, column, row);
    // So that the player still learns the place if the answer gets lost
    deliver(player, MailState::notice("A player found", place, now()));
}

void dispatch(CommandRequest& request)
{
    PlayerState& player = request.player();
    int cell = request.body.readInt();
    // A cell outside the map is sorted out before the sea is asked, and ends in the same refusal
    // as an empty island.
    const PlayerState* target = Sea::isOnMap(cell) ? Sea(request.world, request.session->realm).playerOn(cell) : nullptr;
    if (!target)
        throw Refusal("island_gone");
    if (!player.isCreated)
        throw Refusal("not_now"); // a player without a name can't be visited by spies, so he sends none either
    if (!target->isCreated)
        throw Refusal("target_is_protected"); // a player without a name is safe from all spies
    // The spies are gathered and checked before the first one changes, so one unfit spy keeps the
    // whole group at home and no half-sent group can arise. The loop also ends if the message is
    // shorter than its count claims.
    std::vector<SpyState*> chosen;
    for (int i = request.body.readUnsignedByte(); i > 0 && !request.body.hasFailed(); --i)
        chosen.push_back(&spyOf(request));
    bool canLeave = std::ranges::all_of(chosen,
        [](const SpyState* spy) { return spy->work == SpyState::SPY_STATE_IDLE && spy->isWhole() && spy->skill(SpyState::Patrol); });
    if (target == &player || chosen.empty() || !canLeave)
        throw Refusal("spy_needs_rest");
    request.reply.writeByte(static_cast<int>(chosen.size()));
    for (SpyState* spy : chosen) {
        spy->hp = spy->mostHp();
        spy->work = SpyState::SPY_STATE_ARRIVING;
        // A spy without extra speed needs half the sailing time. For a way of 600 seconds that is
        // 300, and with a speed of 100 it is 200. Even the shortest trip takes 20 seconds.
        spy->tripTime = std::max(MapGrid::sailingTime(player.cell, cell) * 100 / (200 + spy->value(SpyStat::Speed)), 20);
        spy->endsAt = now() + spy->tripTime;
        spy->target = target->id;
        spy->targetName = target->name;
        player.part<SpiesState>().news.work.insert(spy->id); // the game learns the spy's target from this news, as the answer lacks it
        request.reply.writeInt(spy->id);
        request.reply.writeShort(SpyState::Patrol);
        request.reply.writeInt(spy->tripTime);
    }
}

// The reply stays empty. The news entry carries the spy's work to the game.
void tellWork(CommandRequest& request) { request.player().part<SpiesState>().news.work.insert(spyOf(request).id); }

void callBack(CommandRequest& request)
{
    SpyState& spy = spyOf(request);
    // A patrolling spy is at home already and becomes idle at once, while one on the way out or at
    // a target has to travel back. For an idle or returning spy nothing changes, but the news
    // still tells the game his state.
    if (spy.work == SpyState::SPY_STATE_PATROLLING)
        spy.work = SpyState::SPY_STATE_IDLE;
    else if (spy.work != SpyState::SPY_STATE_IDLE && spy.work != SpyState::SPY_STATE_RETURNING)
        spy.goHome(now());
    request.player().part<SpiesState>().news.work.insert(spy.id);
}

void investigate(CommandRequest& request)
{
    const SpyState& spy = spyOf(request);
    const PlayerState* target = spy.work == SpyState::SPY_STATE_AT_TARGET ? request.realm().find(spy.target) : nullptr;
    if (!target)
        throw Refusal("spy_needs_target");
    writeInvestigation(request.reply, request.player(), *target, now());
}

void releaseEnergy(CommandRequest& request)
{
    constexpr int gearForEnergy = 15;
    PlayerState& player = request.player();
    SpiesState& spies = player.part<SpiesState>();
    // Energy can be released only at its maximum, and then all of it goes at once for a fixed
    // amount of gear.
    if (spies.energy < rules().number("maxEnergy"))
        throw Refusal("not_now");
    spies.energy = 0;
    spies.news.energy = true;
    player.addProp(ItemSid::spyGear, gearForEnergy);
}

void sendReports(CommandRequest& request)
{
    SpyState& spy = spyOf(request);
    spy.hasNewReport = false;
    // A copy, so that filtering and reversing leave the stored reports as they are. These are kept
    // with the oldest first, while the game gets the newest first.
    std::vector<SpyReportState> reports = request.player().part<SpiesState>().reports;
    std::erase_if(reports, [&spy](const SpyReportState& report) { return report.spy != spy.id; });
    std::ranges::reverse(reports);
    request.reply.writeByte(static_cast<int>(reports.size()));
    for (const SpyReportState& report : reports) {
        request.reply.writeInt(report.id);
        request.reply.writeByte(report.kind);
        request.reply.writeUtf(report.name);
        request.reply.writeInt(report.at);
        request.reply.writeShort(report.otherSid);
    }
}

void sendReport(CommandRequest& request)
{
    int id = request.body.readInt();
    bool isShared = request.body.readUnsignedByte() == 0;
    const PlayerState& player = request.player();
    // Only the player's own reports are searched here. A report shared by somebody else is fetched
    // through sharedReport, so a missing own one is refused before the null pointer could be used.
    const SpyReportState* own = isShared ? nullptr : player.part<SpiesState>().findReport(id);
    if (!isShared && !own)
        throw Refusal("email_is_gone");
    const MailState report = isShared ? sharedReport(request.realm(), player, id).mail : own->asMail();
    request.reply.writeByte(report.kind);
    request.reply.writeInt(id);
    std::string details = report.getDetails();
    request.reply.write(details.data(), static_cast<int>(details.size()));
}

void deleteReport(CommandRequest& request)
{
    // An unknown id removes nothing and is still echoed, so a repeated request gets the same
    // answer.
    int id = request.body.readInt();
    std::erase_if(request.player().part<SpiesState>().reports, [id](const SpyReportState& report) { return report.id == id; });
    request.reply.writeInt(id);
}

} // namespace

// A handler can be reached only through its entry here, since the handlers themselves are local to
// this file.
Commands spyCommands()
{
    return {
        { { ServerPort::spy, SpyRequest::Unlock }, unlock },
        { { ServerPort::spy, SpyRequest::RaiseEquipment }, raiseEquipment },
        { { ServerPort::spy, SpyRequest::BuyExperience }, buyExperience },
        { { ServerPort::spy, SpyRequest::ChangeSkill }, changeSkill },
        { { ServerPort::spy, SpyRequest::UseSkill }, useSkill },
        { { ServerPort::spy, SpyRequest::RaiseRank }, raiseRank },
        { { ServerPort::spy, SpyRequest::Dispatch }, dispatch },
        { { ServerPort::spy, SpyRequest::Investigate }, investigate },
        { { ServerPort::spy, SpyRequest::GetReports }, sendReports },
        { { ServerPort::spy, SpyRequest::GetReport }, sendReport },
        { { ServerPort::spy, SpyRequest::DeleteReport }, deleteReport },
        { { ServerPort::spy, SpyRequest::ReleaseEnergy }, releaseEnergy },
        { { ServerPort::spy, SpyRequest::GetWork }, tellWork },
        { { ServerPort::spy, SpyRequest::CallBack }, callBack },
        { { ServerPort::spy, SpyRequest::GetSpies }, sendState },
        { { ServerPort::spy, SpyRequest::SaveGuideStep }, noteGuideStep },
        { { ServerPort::spy, SpyRequest::Train }, train },
        { { ServerPort::spy, SpyRequest::ResetTrainings }, resetTrainings },
        { { ServerPort::spy, SpyRequest::SaveFirstTraining }, noteTraining },
    };
}

} // namespace practice
