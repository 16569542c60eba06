/*
 * Sends the orders for campaign points and, once the server has answered, writes the outcome into
 * the player's record. Each order builds a payload that begins with a command byte and a sid, and
 * hands over an action id by which action() later picks how to read the reply. Which command is
 * sent, and whether energy is spent, depends on the class of the point, as PointKind::of finds it.
 * Replies are read strictly front to back, so the reads must stay in their order, and listeners
 * are told last.
 */
#include "game/campaign/CampaignHandler.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/battle/FightManager.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/fleet/FleetChoicer.h"
#include "game/task/GuideManager.h"
#include "parser/Factories.h"
#include "sample/campaign/CheckPoint.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/TearPoint.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int fleetPort = 1006;
// These ids come back with the answer and needn't equal the command that was sent: a fight goes
// out as 2 for a usual point or 14 for a TearPoint, but returns as 9000 for both.
enum Action { Fight = 9000, Sweep = 23, Reset = 22, Chest = 27 };

// Doubles as a test of the class: callers take null to mean that the sid is no point of this kind.
template <class Point> Point* pointOf(int sid) { return CheckPointFactory::instance()->getSample<Point>(sid); }

IoBuffer command(int number, int sid)
{
    IoBuffer payload;
    payload.writeByte(number);
    payload.writeShort(sid);
    return payload;
}

// Two bits a point; a fight never takes stars away.
int withStars(int mark, int index, int stars)
{
    int before = starOf(static_cast<unsigned>(mark), index);
    // With mark 6, index 1 and three stars, 6 & ~12 leaves 2 and 3 << 2 puts 12 in the gap, which
    // gives 14. The neighbours' bits stay as they were.
    return stars <= before ? mark : static_cast<int>((static_cast<unsigned>(mark) & ~(3u << 2 * index)) | static_cast<unsigned>(stars) << 2 * index);
}

// Runs for won fights only, so a lost one changes no stars, count or energy here.
void keepWin(int point, int stars)
{
    Player& player = *Global::player;
    if (const auto* tear = pointOf<TearPoint>(point)) {
        TearPointInfo& record = *player.getTearPointInfo();
        int chapter = tear->getChapter();
        player.setTearMark(chapter, withStars(player.getTearMark(chapter), tear->getIndex(), stars));
        // One bit a point, beside the two bits for its stars: index 3 sets 8. Winning again leaves
        // the bit set.
        record.setProcess(chapter, record.getProcess(chapter) | 1 << tear->getIndex());
        record.TearPointFlush(point);
    } else if (const auto* usual = pointOf<CheckPoint>(point)) {
        player.setChapterMark(usual->getChapter(), withStars(player.getChapterMark(usual->getChapter()), usual->getIndex(), stars));
        player.getCheckPointInfo()->checkPointFlush(point);
    } else if (pointOf<EQChallengePoint>(point)) {
        EQChallengePoint& record = *player.getEQChapterPoint(point);
        // The better result stays, while the count below grows with each win.
        record.setStar(std::max(record.getStar(), stars));
        record.setChallengeCount(record.getChallengeCount() + 1);
    }
    if (PointKind::of(point).costsEnergy)
        player.decrEnergy(1);
}

} // namespace

const PointKind& PointKind::of(int point)
{
    // Static, so that the reference that of() returns stays valid after the call.
    static constexpr PointKind usual { 2, 24, true, true }, tear { 14, 32, true, false }, ruins { 0, 33, true, false }, convoy { 21, 23, false, true },
        duel { 28, 29, false, false };
    // A sid that fits none of the four classes counts as a usual point.
    return pointOf<TearPoint>(point) ? tear
        : pointOf<RuinsPoint>(point) ? ruins
        : pointOf<EQChallengePoint>(point) ? convoy
        : pointOf<OfficerChallengePoint>(point) ? duel
                                                : usual;
}

void CampaignHandler::attack(int point, const FleetChoicer& fleets)
{
    IoBuffer payload = command(PointKind::of(point).fightCommand, point);
    fleets.writeFleets(payload);
    order(fleetPort, payload, Fight);
}

void CampaignHandler::sweep(int point, int times)
{
    IoBuffer payload = command(PointKind::of(point).sweepCommand, point);
    payload.writeByte(times);
    order(fleetPort, payload, Sweep);
}

void CampaignHandler::openChest(int chapter, int chest)
{
    // Kept for action(), which reads only the new chest mark from the reply and needs the chapter
    // to file it under.
    m_chapter = chapter;
    IoBuffer payload = command(27, chapter);
    payload.writeByte(chest);
    order(fleetPort, payload, Chest);
}

void CampaignHandler::resetPoint(int point) { order(fleetPort, command(22, point), Reset); }

void CampaignHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    switch (event.actionId()) {
    case Fight:
        return takeFight(*reply);
    case Sweep:
        return takeSweeps(*reply);
    case Reset:
        return takeReset(*reply);
    case Chest:
        Global::player->getCheckPointInfo()->setChestMark(m_chapter, reply->readUnsignedByte());
        PromptManager::instance()->addMsg(Global::translate("get_checkPoint_chest_success"));
        return Global::globalListenerList->change(nullptr, eventProgress);
    }
}

void CampaignHandler::takeFight(IoBuffer& reply)
{
    if (!GuideManager::checkGuide())
        Global::globalListenerList->change(this, eventGuide);
    int point = reply.readUnsignedShort();
    int stars = reply.readUnsignedByte();
    FightReplay::Awards awards;
    // Awards are in the reply only after a win. They stand before the battle data, so reading them
    // in any other case would shift all that follows.
    if (stars > 0) {
        awards = AwardObj::bytesReadAwards(&reply);
        keepWin(point, stars);
    }
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    info->set("battleStarRank", make<Integer>(stars));
    FightManager::instance()->init(info, events, awards);
    if (stars > 0)
        Global::globalListenerList->change(nullptr, eventProgress);
}

void CampaignHandler::takeSweeps(IoBuffer& reply)
{
    auto result = make<SweepResult>();
    result->point = reply.readShort();
    if (pointOf<OfficerChallengePoint>(result->point)) {
        pending("OfficerSystem::setOfficerChallengeCurrentCount");
        reply.readUnsignedByte();
    }
    int times = reply.readUnsignedByte();
    // Stops at a reply that is cut short, rather than adding empty awards up to the announced
    // number, which can be 255.
    for (int i = 0; i < times && !reply.hasFailed(); ++i)
        result->awards.push_back(AwardObj::bytesReadAwards(&reply));
    if (pointOf<EQChallengePoint>(result->point)) {
        EQChallengePoint& record = *Global::player->getEQChapterPoint(result->point);
        // Each sweep counts as one challenge, just as a won fight does in keepWin.
        record.setChallengeCount(record.getChallengeCount() + times);
    }
    if (PointKind::of(result->point).costsEnergy)
        Global::player->decrEnergy(times);
    // The local reference keeps the result alive during this call.
    Global::globalListenerList->changeO(this, eventSwept, result.get());
}

void CampaignHandler::takeReset(IoBuffer& reply)
{
    EQChallengePoint* record = Global::player->getEQChapterPoint(reply.readShort());
    // Without a record the two counts stay unread and nobody is told.
    if (!record)
        return;
    record->setChallengeCount(reply.readByte());
    record->setResetCount(reply.readByte());
    Global::globalListenerList->change(nullptr, eventSwept);
}
