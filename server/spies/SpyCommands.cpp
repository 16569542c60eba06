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

void pay(PlayerState& player, int gems)
{
    if (!player.payGems(gems))
        throw Refusal("gem_lack");
}

SpyState& spyOf(Visit& visit)
{
    if (SpyState* spy = visit.player().part<SpiesState>().find(visit.request.readInt()))
        return *spy;
    throw Refusal("not_now");
}

void sendState(Visit& visit) { writeSpies(visit.player(), visit.reply, now()); }

// Keeps the spy's lost HP the same while `change` makes him stronger or weaker.
template <class Change> void change(Visit& visit, SpyState& spy, Change change)
{
    int before = spy.mostHp();
    change();
    spy.hp = std::max(spy.hp + spy.mostHp() - before, 1);
    visit.player().part<SpiesState>().news.growth.insert(spy.id);
}

void unlock(Visit& visit)
{
    PlayerState& player = visit.player();
    SpiesState& spies = player.part<SpiesState>();
    int sid = visit.request.readUnsignedShort();
    if (sid != spies.unlockable() || player.level < OpeningLevels::spies)
        throw Refusal("not_now");
    if (spies.hired.empty())
        player.addProp(ItemSid::spyGear, firstGear);
    spies.hire(sid, player.id, now());
    sendState(visit);
}

void raiseEquipment(Visit& visit)
{
    SpyState& spy = spyOf(visit);
    int sid = visit.request.readUnsignedShort();
    auto piece = spy.equipment.find(sid);
    if (piece == spy.equipment.end() || piece->second >= Catalog::shipped().find("SpySystemFactory", sid)->number("maxLevel"))
        throw Refusal("not_now");
    if (piece->second >= spy.level)
        throw Refusal("spy_equip_limit_tip");
    if (!visit.player().removeProp(ItemSid::spyGear, rules().at("equipmentLvUpNeedMaterial", piece->second)))
        throw Refusal("prop_lack");
    visit.reply.writeInt(spy.id);
    visit.reply.writeShort(sid);
    change(visit, spy, [&] { ++piece->second; });
    visit.reply.writeByte(piece->second);
}

void buyExperience(Visit& visit)
{
    SpyState& spy = spyOf(visit);
    PlayerState& player = visit.player();
    int& bought = player.part<SpiesState>().purchases;
    if (spy.level >= spy.levelLimit() || bought >= rules().at("vipSpeedUpBuyCount", player.vipLevel()))
        throw Refusal("not_now");
    pay(player, rules().at("spyGetExpSpeedUpPrice", bought));
    int minutes = rules().number("basisSpeedUpGetExpTime") + rules().at("additonalSpeedUpGetExpTime", bought);
    int before = spy.level;
    spy.gain(minutes * spy.expGain());
    ++bought;
    player.part<SpiesState>().news.growth.insert(spy.id); // a new level raises the spy's HP, too
    visit.reply.writeBoolean(spy.level > before);
    visit.reply.writeInt(spy.id);
    visit.reply.writeByte(spy.level);
    visit.reply.writeInt(spy.exp);
    visit.reply.writeByte(bought);
}

void raiseRank(Visit& visit)
{
    constexpr int patrolRank = 2;
    SpyState& spy = spyOf(visit);
    int needed = rules().at("rankNeedEquipmentLevel", spy.rank - 1);
    bool isEquipped = std::ranges::all_of(spy.equipment, [needed](const auto& piece) { return piece.second >= needed; });
    if (spy.rank >= spy.data().number("maxRank") || spy.level < spy.levelLimit() || !isEquipped)
        throw Refusal("spy_rank_limit_equip");
    SpiesState& spies = visit.player().part<SpiesState>();
    int before = spies.unlockable();
    change(visit, spy, [&] { ++spy.rank; });
    spy.gain(0); // experience that was surplus in the old rank can now bring levels
    int skill = spy.rank == patrolRank ? SpyState::Patrol : 0;
    if (skill)
        spy.skills.push_back({ skill });
    visit.reply.writeInt(spy.id);
    visit.reply.writeByte(spy.rank);
    visit.reply.writeShort(skill);
    visit.reply.writeShort(spies.unlockable() != before ? spies.unlockable() : 0);
}

// Gives the spy another skill of the same colour, for gems, or his first one of that colour for nothing.
void changeSkill(Visit& visit)
{
    constexpr int violet = 4, red = 6;
    constexpr const char* candidates[] { "infoNeedSkillSidRank_4", "infoNeedSkillSidRank_5", "infoNeedSkillSidRank_6" };
    SpyState& spy = spyOf(visit);
    PlayerState& player = visit.player();
    int quality = visit.request.readShort();
    if (quality < violet || quality > red || spy.rank < quality)
        throw Refusal("not_now");
    auto place = static_cast<std::size_t>(quality - violet);
    std::vector<int> sids = rules().list(candidates[place]);
    auto held = std::ranges::find_if(
        spy.skills, [quality](const auto& skill) { return Catalog::shipped().find("SpySkill", skill.sid)->number("Quality") == quality; });
    if (held != spy.skills.end()) {
        pay(player, SpiesState::changePrices[place]);
        std::erase(sids, held->sid);
    }
    int sid = pick(sids);
    change(visit, spy, [&] {
        if (held == spy.skills.end())
            spy.skills.push_back({ sid });
        else
            *held = { sid };
    });
    if (quality == red)
        spy.assault = {};
    visit.reply.writeInt(spy.id);
    visit.reply.writeByte(quality);
    visit.reply.writeShort(sid);
    if (sid == SpyState::HomingSignal)
        visit.reply.writeInt(player.services.contains(ServiceSid::homingSignal) ? player.services.at(ServiceSid::homingSignal) - now() : 0);
}

void checkFree(const SpyState& spy)
{
    if (spy.work == SpyState::SPY_STATE_PATROLLING || spy.work == SpyState::SPY_STATE_AT_TARGET)
        throw Refusal("spy_at_work");
}

void train(Visit& visit)
{
    SpyState& spy = spyOf(visit);
    int sid = visit.request.readShort();
    auto typeOf = [](int training) { return Catalog::shipped().find("SpySkill", training)->number("trainingType"); };
    std::vector<int> offered = spy.data().list("spyTraingSid");
    checkFree(spy);
    if (spy.rank < OpeningLevels::spyForTraining || std::ranges::count(offered, sid) == 0
        || std::ranges::any_of(spy.trained, [&](int training) { return typeOf(training) == typeOf(sid); }))
        throw Refusal("not_now");
    change(visit, spy, [&] { spy.trained.insert(sid); });
    visit.reply.writeInt(spy.id);
    visit.reply.writeShort(sid);
}

void resetTrainings(Visit& visit)
{
    SpyState& spy = spyOf(visit);
    checkFree(spy);
    if (spy.trained.empty())
        throw Refusal("not_now");
    pay(visit.player(), rules().number("resetTrainingCost"));
    change(visit, spy, [&] { spy.trained.clear(); });
    visit.reply.writeInt(spy.id);
}

void noteTraining(Visit& visit) { visit.player().part<SpiesState>().hasTrained = visit.request.readUnsignedByte() != 0; }
void noteGuideStep(Visit& visit) { visit.player().part<SpiesState>().guideStep = visit.request.readUnsignedByte(); }

// What each function below needs to let a spy use a skill. It returns what the answer tells: the seconds that the skill
// lasts, or the battles that it helps in.

struct Use {
    Visit& visit;
    PlayerState& player;
    SpyState& spy;
    int sid;
};

int lengthOf(int service) { return Catalog::shipped().find("serviceFactory", service)->number("remainTime"); }

int serve(const Use& use)
{
    const std::map<int, int> services { { 401, ServiceSid::borrowedPlans }, { 402, ServiceSid::borrowedBlueprints },
        { SpyState::HomingSignal, ServiceSid::homingSignal } };
    int service = services.at(use.sid);
    int& end = use.player.services[service];
    end = client::timeIn(lengthOf(service), std::max(end, now()));
    use.player.news.services = true;
    return end - now();
}

int doubleBattles(const Use& use)
{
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
    spy.hp = spy.mostHp();
    spy.work = SpyState::SPY_STATE_PATROLLING;
    spy.targetName.clear();
    expectVisitor(use.visit.realm(), use.player, now() + (use.player.part<SpiesState>().reports.empty() ? firstVisit : timeBetweenVisits));
    return 0;
}

const PlayerState& targetOf(const Use& use)
{
    const PlayerState* target = use.spy.work == SpyState::SPY_STATE_AT_TARGET ? use.visit.realm().find(use.spy.target) : nullptr;
    if (!target)
        throw Refusal("spy_needs_target");
    return *target;
}

// If the server plays the sabotaged neighbour, he sends a spy in return.
void provoke(const Use& use, const PlayerState& target)
{
    constexpr int wait = 90;
    if (isLeftToServer(use.visit.world, use.visit.session->realm, target))
        use.player.part<SpiesState>().visits.push_back(
            { now() + wait, target.id, use.spy.sid, std::max(use.spy.level - 5, 1), std::max(use.spy.rank - 1, 1), ServiceSid::sabotage });
}

int sabotage(const Use& use)
{
    const PlayerState& found = targetOf(use);
    int service = use.sid == SpyState::GreatSabotage ? ServiceSid::greatSabotage : ServiceSid::sabotage;
    if (found.runningValue(service) != 0 || found.runningValue(ServiceSid::greatSabotage) != 0)
        throw Refusal("machines_broken"); // the target's machines are broken already, so the player would pay for little or nothing
    PlayerState& target = use.visit.realm().changeable(found);
    target.services[service] = now() + lengthOf(service);
    target.news.services = true;
    provoke(use, target);
    return lengthOf(service);
}

int layTorpedo(const Use& use)
{
    constexpr int fuse = 10 * 60;
    const PlayerState& target = targetOf(use);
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
    change(use.visit, use.spy, [&end] { end = client::timeIn(lasts, std::max(end, now())); });
    return end - now();
}

int searchIslands(const Use& use)
{
    if (use.spy.assault.left > 0)
        throw Refusal("not_now");
    use.spy.assault = { .left = SpyRules::mostFinds, .nextAt = now() + AssaultState::interval };
    use.player.part<SpiesState>().news.finds.push_back({ use.spy.id, use.spy.assault.left, use.spy.assault.nextAt });
    return 0;
}

void useSkill(Visit& visit)
{
    static const std::map<int, int (*)(const Use&)> uses { { SpyState::Patrol, patrol }, { 401, serve }, { 402, serve },
        { SpyState::HomingSignal, serve }, { 403, doubleBattles }, { 503, doubleBattles }, { SpyState::Sabotage, sabotage },
        { SpyState::GreatSabotage, sabotage }, { SpyState::Torpedo, layTorpedo }, { SpyState::Treatment, treat },
        { SpyState::Suitcase, pack }, { SpyState::Assault, searchIslands } };
    SpyState& spy = spyOf(visit);
    PlayerState& player = visit.player();
    int sid = visit.request.readUnsignedShort();
    if (!spy.skill(sid))
        throw Refusal("not_now");
    int price = Catalog::shipped().find("SpySkill", sid)->number("Price");
    if (player.resources[PlayerState::Gems] < price)
        throw Refusal("gem_lack");
    const PlayerState* found = sid == SpyState::Pinpoint ? visit.realm().find(visit.request.readUtf()) : nullptr;
    if (sid == SpyState::Pinpoint && !found)
        throw Refusal("spy_nobody_found");
    int value = found ? 0 : uses.at(sid)({ visit, player, spy, sid });
    pay(player, price); // the player pays only now, since a refused skill costs nothing
    visit.reply.writeInt(spy.id);
    visit.reply.writeShort(sid);
    visit.reply.writeInt(value);
    if (!found)
        return;
    visit.reply.writeByte(found->level);
    visit.reply.writeByte(0);
    visit.reply.writeInt(found->cell);
    visit.reply.writeUtf(found->name);
    const int column = MapGrid::getColByindex(found->cell) + 1, row = MapGrid::getRowByindex(found->cell) + 1;
    std::string place = engine::formatText("%s lives at %d, %d.", found->name, column, row);
    // So that the player still learns the place if the answer gets lost
    deliver(player, MailState::notice("A player found", place, now()));
}

void dispatch(Visit& visit)
{
    PlayerState& player = visit.player();
    int cell = visit.request.readInt();
    const PlayerState* target = Sea::isOnMap(cell) ? Sea(visit.world, visit.session->realm).playerOn(cell) : nullptr;
    if (!target)
        throw Refusal("island_gone");
    if (!player.isCreated)
        throw Refusal("not_now"); // a player without a name can't be visited by spies, so he sends none either
    if (!target->isCreated)
        throw Refusal("target_is_protected"); // a player without a name is safe from all spies
    std::vector<SpyState*> chosen;
    for (int i = visit.request.readUnsignedByte(); i > 0 && !visit.request.hasFailed(); --i)
        chosen.push_back(&spyOf(visit));
    bool canLeave = std::ranges::all_of(chosen,
        [](const SpyState* spy) { return spy->work == SpyState::SPY_STATE_IDLE && spy->isWhole() && spy->skill(SpyState::Patrol); });
    if (target == &player || chosen.empty() || !canLeave)
        throw Refusal("spy_needs_rest");
    visit.reply.writeByte(static_cast<int>(chosen.size()));
    for (SpyState* spy : chosen) {
        spy->hp = spy->mostHp();
        spy->work = SpyState::SPY_STATE_ARRIVING;
        spy->tripTime = std::max(MapGrid::sailingTime(player.cell, cell) * 100 / (200 + spy->value(SpyStat::Speed)), 20);
        spy->endsAt = now() + spy->tripTime;
        spy->target = target->id;
        spy->targetName = target->name;
        player.part<SpiesState>().news.work.insert(spy->id); // the game learns the spy's target from this news, as the answer lacks it
        visit.reply.writeInt(spy->id);
        visit.reply.writeShort(SpyState::Patrol);
        visit.reply.writeInt(spy->tripTime);
    }
}

void tellWork(Visit& visit) { visit.player().part<SpiesState>().news.work.insert(spyOf(visit).id); }

void callBack(Visit& visit)
{
    SpyState& spy = spyOf(visit);
    if (spy.work == SpyState::SPY_STATE_PATROLLING)
        spy.work = SpyState::SPY_STATE_IDLE;
    else if (spy.work != SpyState::SPY_STATE_IDLE && spy.work != SpyState::SPY_STATE_RETURNING)
        spy.goHome(now());
    visit.player().part<SpiesState>().news.work.insert(spy.id);
}

void investigate(Visit& visit)
{
    const SpyState& spy = spyOf(visit);
    const PlayerState* target = spy.work == SpyState::SPY_STATE_AT_TARGET ? visit.realm().find(spy.target) : nullptr;
    if (!target)
        throw Refusal("spy_needs_target");
    writeInvestigation(visit.reply, visit.player(), *target, now());
}

void releaseEnergy(Visit& visit)
{
    constexpr int gearForEnergy = 15;
    PlayerState& player = visit.player();
    SpiesState& spies = player.part<SpiesState>();
    if (spies.energy < rules().number("maxEnergy"))
        throw Refusal("not_now");
    spies.energy = 0;
    spies.news.energy = true;
    player.addProp(ItemSid::spyGear, gearForEnergy);
}

void sendReports(Visit& visit)
{
    SpyState& spy = spyOf(visit);
    spy.hasNewReport = false;
    std::vector<SpyReportState> reports = visit.player().part<SpiesState>().reports;
    std::erase_if(reports, [&spy](const SpyReportState& report) { return report.spy != spy.id; });
    std::ranges::reverse(reports);
    visit.reply.writeByte(static_cast<int>(reports.size()));
    for (const SpyReportState& report : reports) {
        visit.reply.writeInt(report.id);
        visit.reply.writeByte(report.kind);
        visit.reply.writeUtf(report.name);
        visit.reply.writeInt(report.at);
        visit.reply.writeShort(report.otherSid);
    }
}

void sendReport(Visit& visit)
{
    int id = visit.request.readInt();
    bool isShared = visit.request.readUnsignedByte() == 0;
    const PlayerState& player = visit.player();
    const SpyReportState* own = isShared ? nullptr : player.part<SpiesState>().findReport(id);
    if (!isShared && !own)
        throw Refusal("email_is_gone");
    const MailState report = isShared ? sharedReport(visit.realm(), player, id).mail : own->asMail();
    visit.reply.writeByte(report.kind);
    visit.reply.writeInt(id);
    std::string details = report.getDetails();
    visit.reply.write(details.data(), static_cast<int>(details.size()));
}

void deleteReport(Visit& visit)
{
    int id = visit.request.readInt();
    std::erase_if(visit.player().part<SpiesState>().reports, [id](const SpyReportState& report) { return report.id == id; });
    visit.reply.writeInt(id);
}

} // namespace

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
