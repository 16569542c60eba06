/*
 * Sends the orders of the campaign and writes the answers into the player's record, then fires
 * events so that open screens can follow. The class of a point's sample decides which request is
 * sent, which record is changed and what the answer contains. Answers are read strictly in
 * sequence, so each branch has to read exactly the fields that belong to its kind of point.
 * Several answers don't name their chapter or kind, which is why m_chapter and m_isDuel are set
 * when the order is sent. The period of the ruins is asked for by a handler of its own.
 */
#include "game/campaign/CampaignHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "common/CampaignRules.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Log.h"
#include "game/battle/FightManager.h"
#include "game/campaign/FightMode.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/fleet/MultFleetChoicer.h"
#include "game/guide/GuideManager.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/DoubledRewards.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPoint.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/Tear.h"
#include "sample/campaign/TearPoint.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int ruinsOffset = 100;
// Ids under which answers come back to action(). Orders sent without one of them are recognised
// there by the number of their request.
enum Action {
    Sweep = FleetRequest::SweepConvoy, // for a single point of any kind
    SweepAll = FleetRequest::SweepRift, // for all points of a chapter, in the ruins, too
    RuinsFight = 8000,
    Fight = 9000,
    RuinsPeriod = 10000
};

// Used as a test of a point's kind, too: the result is null if the sid doesn't belong to a
// `Point`.
template <class Point> Point* pointOf(int sid) { return CheckPointFactory::instance()->getSample<Point>(sid); }

// Returns `mark`, which holds two bits for each point, with the new stars. A fight never takes stars away.
int withStars(int mark, int index, int stars)
{
    // For example, mark 6 holds 2 stars for index 0 and 1 star for index 1. Three stars for index
    // 1 clear bits 2 and 3, which leaves 2, and add 12, which gives 14. `stars` must stay within 0
    // to 3, or it would spill into the next point's bits.
    int before = starOf(static_cast<unsigned>(mark), index);
    return stars <= before
        ? mark
        : static_cast<int>((static_cast<unsigned>(mark) & ~(3u << 2 * index)) | static_cast<unsigned>(stars) << 2 * index);
}

// Called for won fights other than duels, so a lost fight takes no energy here.
void keepWin(int point, int stars)
{
    Player& player = *Global::player;
    if (const auto* ruins = pointOf<RuinsPoint>(point)) {
        RuinsPointInfo& record = *player.getRuinsPointInfo();
        int chapter = ruins->getChapter();
        player.setRuinsChapterMark(chapter, withStars(player.getRuinsChapterMark(chapter), ruins->getIndex(), stars));
        // The process has one bit for each point of the chapter: index 3 sets the bit with the
        // value 8.
        record.setPointProcess(chapter, record.getPointProcess(chapter) | 1 << ruins->getIndex());
        record.RuinsPointFlush(point);
    }
    if (const auto* tear = pointOf<TearPoint>(point)) {
        TearPointInfo& record = *player.getTearPointInfo();
        int chapter = tear->getChapter();
        player.setTearMark(chapter, withStars(player.getTearMark(chapter), tear->getIndex(), stars));
        record.setProcess(chapter, record.getProcess(chapter) | 1 << tear->getIndex());
        record.TearPointFlush(point);
    } else if (const auto* usual = pointOf<CheckPoint>(point)) {
        player.setChapterMark(usual->getChapter(), withStars(player.getChapterMark(usual->getChapter()), usual->getIndex(), stars));
        player.getCheckPointInfo()->checkPointFlush(point);
    } else if (pointOf<EQChallengePoint>(point)) {
        EQChallengePoint& record = *player.getEQChapterPoint(point);
        // A convoy has a record of its own, which keeps the best result and counts each win as a
        // challenge.
        record.setStar(std::max(record.getStar(), stars));
        record.setChallengeCount(record.getChallengeCount() + 1);
    }
    if (PointKind::of(point).costsEnergy)
        player.decrEnergy(1);
}

// Keeps what the server tells of a duel, even if the static data doesn't know it.
void keepDuel(int point, int duels, int stars)
{
    OfficerSystem& officers = OfficerSystem::instance();
    officers.setOfficerChallengeCurrentCount(duels);
    officers.setOfficerChallengeStar(stars, point);
}

// A sweep brings no new stars.
void keepSweeps(int point, int times)
{
    Player& player = *Global::player;
    if (const auto* ruins = pointOf<RuinsPoint>(point)) {
        RuinsPointInfo& record = *player.getRuinsPointInfo();
        // The bit says that the point is beaten, so it makes no difference how often it was swept.
        // Convoys, in contrast, count every sweep.
        record.setPointProcess(ruins->getChapter(), record.getPointProcess(ruins->getChapter()) | 1 << ruins->getIndex());
    } else if (const auto* tear = pointOf<TearPoint>(point)) {
        TearPointInfo& record = *player.getTearPointInfo();
        record.setProcess(tear->getChapter(), record.getProcess(tear->getChapter()) | 1 << tear->getIndex());
    } else if (pointOf<EQChallengePoint>(point)) {
        EQChallengePoint& record = *player.getEQChapterPoint(point);
        record.setChallengeCount(record.getChallengeCount() + times);
    }
    // Each sweep costs one energy, as a won fight does.
    if (PointKind::of(point).costsEnergy)
        player.decrEnergy(times);
}

void keepSweptChapter(int chapter, const std::vector<int>& indexes)
{
    // The sid belongs to a chapter of the ruins or of the rift. If it is neither, nothing is
    // recorded.
    auto* ruins = CheckPointFactory::instance()->getSample<RuinsChapter>(chapter);
    auto* rift = CheckPointFactory::instance()->getSample<Tear>(chapter);
    if (!ruins && !rift)
        return;
    // Both lists hold the sids of the points, in the order to which the indexes of the answer
    // refer. An index outside the list is passed over.
    const std::vector<int>& points = ruins ? ruins->getRuinsPoint() : rift->getCheckPoint();
    for (int index : indexes)
        if (index >= 0 && index < static_cast<int>(points.size()))
            keepSweeps(points[static_cast<std::size_t>(index)], 1);
}

} // namespace

// The kinds are static, so the returned reference stays valid. A sid of no special class counts as
// a usual point. The ruins have 0 as their fight command because attackRuins() chooses between two
// requests itself; attack() isn't meant for them.
const PointKind& PointKind::of(int point)
{
    static constexpr PointKind usual { FleetRequest::FightPoint, FleetRequest::SweepPoint, true, true },
        tear { FleetRequest::FightRift, FleetRequest::SweepRiftPoint, true, false },
        ruins { 0, FleetRequest::SweepRuinsPoint, true, false },
        convoy { FleetRequest::FightConvoy, FleetRequest::SweepConvoy, false, true },
        duel { FleetRequest::FightDuel, FleetRequest::SweepDuel, false, false };
    return pointOf<TearPoint>(point)            ? tear
        : pointOf<RuinsPoint>(point)            ? ruins
        : pointOf<EQChallengePoint>(point)      ? convoy
        : pointOf<OfficerChallengePoint>(point) ? duel
                                                : usual;
}

void CampaignHandler::attack(int point, const FleetChoicer& fleets)
{
    // Has to be noted now: the answer to a duel has one more byte, and takeFight() can't tell from
    // the answer whether to read it.
    m_isDuel = pointOf<OfficerChallengePoint>(point) != nullptr;
    Command request = command(PointKind::of(point).fightCommand).number16(point);
    fleets.writeFleets(request);
    order(ServerPort::fleet, request, Fight);
}

void CampaignHandler::attackRuins(int point, const MultFleetChoicer& fleets, bool withKept)
{
    // With the kept fleets the request names just the point. `fleets` is then ignored and m_fleets
    // isn't set, so this order gives action() nothing new to save.
    if (withKept) {
        order(ServerPort::fleet, command(FleetRequest::FightRuinsAgain).number16(point), RuinsFight);
        return;
    }
    // A copy, since the caller's choice can change or vanish before the answer comes.
    m_fleets = std::make_shared<MultFleetChoicer>(fleets);
    // Here the groups of fleets come before the point, unlike in attack(), where the point comes
    // first.
    Command request = command(FleetRequest::FightRuins);
    fleets.writeGroups(request);
    order(ServerPort::fleet, request.number16(point), RuinsFight);
}

void CampaignHandler::sweepAll(int chapter)
{
    // Keeps the full sid, while the request gets it less an offset: a ruins chapter with the sid
    // 103 goes out as 3. takeSweeps() relies on the full sid to find the chapter's points.
    m_chapter = chapter;
    bool isRuins = chapter >= CampaignRules::firstRuins;
    order(ServerPort::fleet,
        command(isRuins ? FleetRequest::SweepRuins : FleetRequest::SweepRift)
            .number16(chapter - (isRuins ? ruinsOffset : CampaignRules::riftOffset)),
        SweepAll);
}

void CampaignHandler::openRuinsChest(int chapter)
{
    m_chapter = chapter;
    order(ServerPort::fleet, command(FleetRequest::OpenRuinsChest).number16(chapter - CampaignRules::firstRuins));
}

void CampaignHandler::askTearState(int chapter)
{
    m_chapter = chapter;
    access(ServerPort::fleet, command(FleetRequest::GetRift).byte(chapter));
}

void CampaignHandler::resetTear(int chapter)
{
    m_chapter = chapter;
    order(ServerPort::fleet, command(FleetRequest::ResetRift).byte(chapter));
}

void CampaignHandler::checkRuinsPeriod()
{
    // Forgets an earlier refusal, which would otherwise keep watchRuinsPeriod() silent for all
    // handlers, as the flag is static.
    isPeriodRefused = false;
    watchRuinsPeriod();
}

void CampaignHandler::watchRuinsPeriod()
{
    static Weak<CampaignHandler> underWay; // null once the server has answered or the request has run out of time
    const Player& player = *Global::player;
    // Since this is called again and again, it asks only if no question is under way, none was
    // refused, there is a connection, the player's level is high enough for the ruins and the
    // known time has passed.
    if (underWay || isPeriodRefused || !Global::isConnected() || player.getLevel() < FightMode::ruins.level
        || player.getRuinsPointInfo()->getRuinsCityFlushTime() > client::currentRectifiedTimeSeconds())
        return;
    auto handler = make<CampaignHandler>();
    handler->askQuietly(ServerPort::fleet, command(FleetRequest::GetRuinsPeriod), RuinsPeriod);
    // The reference is weak so that it doesn't itself keep the handler alive, which would block
    // every later question.
    underWay = handler;
}

void CampaignHandler::sweep(int point, int times)
{
    // `times` travels as one byte, so it can't exceed 255.
    order(ServerPort::fleet, command(PointKind::of(point).sweepCommand).number16(point).byte(times), Sweep);
}

void CampaignHandler::openChest(int chapter, int chest)
{
    m_chapter = chapter;
    order(ServerPort::fleet, command(FleetRequest::OpenChapterChest).number16(chapter).byte(chest));
}

void CampaignHandler::resetPoint(int point) { order(ServerPort::fleet, command(FleetRequest::ResetConvoy).number16(point)); }

void CampaignHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return takeRefusal(event);
    TearPointInfo& rift = *Global::player->getTearPointInfo();
    switch (event.actionId()) {
    case RuinsFight:
        // Null if the handler has only fought with the fleets kept by the server. Saving waits for
        // this answer, so a refused attack leaves the saved choice alone.
        if (m_fleets)
            m_fleets->saveDic();
        return takeFight(*reply);
    case Fight:
        return takeFight(*reply);
    case Sweep:
    case SweepAll:
        return takeSweeps(*reply, event.actionId() == SweepAll);
    case FleetRequest::ResetConvoy:
        return takeReset(*reply);
    case FleetRequest::OpenChapterChest:
        Global::player->getCheckPointInfo()->setChestMark(m_chapter, reply->readUnsignedByte());
        queueToast("get_checkPoint_chest_success");
        return fire(eventProgress);
    case FleetRequest::OpenRuinsChest:
        // Unlike a usual chapter's chest mark, which the answer contains, this state is set
        // without reading anything.
        Global::player->getRuinsPointInfo()->setChestMark(RuinsPointInfo::Opened, m_chapter);
        queueToast("get_ruinsPoint_chest_success");
        fire(eventRuinsProgress);
        return fire(eventModes);
    case FleetRequest::GetRift:
        rift.setProcess(m_chapter, reply->readInt());
        rift.setPayNum(m_chapter, reply->readUnsignedByte());
        return fire(eventProgress);
    case FleetRequest::ResetRift:
        // The answer isn't read: a reset clears the bits of all beaten points and counts as one
        // more paid reset.
        rift.setProcess(m_chapter, 0);
        rift.setPayNum(m_chapter, rift.getPayNum(m_chapter) + 1);
        return fire(eventProgress);
    case RuinsPeriod:
        return takeRuinsPeriod(*reply);
    }
}

void CampaignHandler::takeRefusal(client::ActionEvent& event)
{
    // A lost question leaves the flag alone, so that watchRuinsPeriod() can try again. A real
    // refusal stops it until checkRuinsPeriod() is called.
    if (event.actionId() == RuinsPeriod) {
        if (wasLost(event)) // no answer came; the screen that watches the period soon asks again
            return;
        isPeriodRefused = true;
    }
    // Lets the screen know that the state of this rift is still open. An outdated request tells it
    // nothing.
    if (event.actionId() == FleetRequest::GetRift && !isOutdated(event))
        Global::globalListenerList->changeI(this, eventTearUnknown, m_chapter);
    tellFailure(event);
}

// Reads, in this order, the point, the number of duels for a duel, the stars, the awards of a win,
// the battle, and for the ruins two fleet numbers and the state of the chest. Leaving out or
// moving one read would shift all that follow.
void CampaignHandler::takeFight(IoBuffer& reply)
{
    if (!GuideManager::checkGuide())
        fire(eventGuide, this);
    int point = reply.readUnsignedShort();
    int duels = m_isDuel ? reply.readUnsignedByte() : 0;
    int stars = reply.readUnsignedByte();
    if (m_isDuel)
        keepDuel(point, duels, stars);
    FightReplay::Awards awards;
    // A lost fight has no awards in its answer, so trying to read them would eat into the battle
    // data. A won duel does have them, but keepDuel() has already recorded its stars.
    if (stars > 0) {
        awards = AwardObj::addUp(AwardObj::bytesReadAwards(&reply));
        if (!m_isDuel)
            keepWin(point, stars);
    }
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    info->set("battleStarRank", make<Integer>(stars));
    if (stars > 0 && !m_isDuel && doubledBattles() > 0) // this fight's rewards were doubled, as doubledBattles() still counts it
        info->set("isDoubled", make<Integer>(1));
    if (!PointKind::of(point).costsEnergy)
        info->set("isCounted", make<Integer>(1));
    const auto* ruins = pointOf<RuinsPoint>(point);
    if (ruins) {
        info->set("attackFleetNum", make<Integer>(reply.readUnsignedByte()));
        info->set("defenceFleetNum", make<Integer>(reply.readUnsignedByte()));
    }
    // Comes after the last entry has been put into `info`, including the fleet numbers of the
    // ruins.
    FightManager::instance()->init(info, events, awards);
    // attackRuins() doesn't note the chapter, and takeRuinsChest() marks the chest of m_chapter,
    // so it must be set first.
    if (ruins)
        m_chapter = ruins->getChapter(), takeRuinsChest(reply);
    // Fired last, when stars, beaten points and chest are all up to date for the listeners.
    if (stars > 0)
        fire(ruins ? eventRuinsProgress : eventProgress);
}

// Reads whether the fight has made the chapter's chest ready.
void CampaignHandler::takeRuinsChest(IoBuffer& reply)
{
    // If the answer ends too early, the chest stays as it was.
    if (reply.readUnsignedByte() == 0 || reply.hasFailed())
        return;
    Global::player->getRuinsPointInfo()->setChestMark(RuinsPointInfo::Ready, m_chapter);
    fire(eventModes);
}

void CampaignHandler::takeRuinsPeriod(IoBuffer& reply)
{
    RuinsPointInfo& record = *Global::player->getRuinsPointInfo();
    record.setFlushTime(client::readMomentFromNow(reply));
    // A new period makes every point of the ruins beatable again and locks all chests. The stars
    // already won are kept.
    for (int chapter : RuinsChapter::ruinsChapterList) {
        record.setPointProcess(chapter, 0);
        record.setChestMark(RuinsPointInfo::Locked, chapter);
    }
    fire(eventRuinsPeriod);
}

void CampaignHandler::takeSweeps(IoBuffer& reply, bool ofChapter)
{
    auto result = make<SweepResult>();
    // The number has to be read in either case to reach the fields behind it. It is the point's
    // sid after a single sweep; for a whole chapter m_chapter is used instead.
    int told = reply.readShort();
    (ofChapter ? result->chapter : result->point) = ofChapter ? m_chapter : told;
    // Duels have their count at this place, ahead of the number of sweeps.
    if (!ofChapter && pointOf<OfficerChallengePoint>(told))
        OfficerSystem::instance().setOfficerChallengeCurrentCount(reply.readUnsignedByte());
    int times = reply.readUnsignedByte();
    // Stops at the first failed read, so a count larger than the data doesn't fill the result with
    // empty awards. For a chapter each entry starts with the point's index, which keeps `indexes`
    // and `awards` in step.
    for (int i = 0; i < times && !reply.hasFailed(); ++i) {
        if (ofChapter)
            result->indexes.push_back(reply.readUnsignedShort());
        result->awards.push_back(AwardObj::bytesReadAwards(&reply));
    }
    const bool areDuels = !ofChapter && pointOf<OfficerChallengePoint>(told);
    const int doublings = areDuels ? 0 : doubledBattles(); // the server tells how many are left only after this answer
    // For example, 5 sweeps with 3 doublings left give 3 doubled and 0 left; with 8 left they give
    // 5 and 3.
    result->doubled = std::min(times, doublings);
    result->doublingsLeft = doublings - result->doubled;
    if (ofChapter)
        keepSweptChapter(m_chapter, result->indexes);
    else
        keepSweeps(told, times);
    const auto* ruins = ofChapter ? nullptr : pointOf<RuinsPoint>(told);
    // The state of the chest follows only for the ruins. After a single sweep m_chapter must first
    // be taken from the point, as sweep() doesn't set it.
    if (ruins || (ofChapter && m_chapter >= CampaignRules::firstRuins)) {
        m_chapter = ruins ? ruins->getChapter() : m_chapter;
        takeRuinsChest(reply);
    }
    if (!ofChapter && (ruins || pointOf<TearPoint>(told)))
        fire(eventPointSwept);
    // `result` is held here just until the method ends, so a listener that needs it longer has to
    // keep its own reference.
    Global::globalListenerList->changeO(this, eventSwept, result.get());
}

void CampaignHandler::takeReset(IoBuffer& reply)
{
    // The answer names the convoy itself, so nothing has to be remembered from the order. Both
    // counts are taken over from the server, and an unknown point changes nothing.
    EQChallengePoint* record = Global::player->getEQChapterPoint(reply.readShort());
    if (!record)
        return;
    record->setChallengeCount(reply.readByte());
    record->setResetCount(reply.readByte());
    fire(eventSwept);
}
