/*
 * Sends the requests of the alliances' war and passes each successful reply from `action` to
 * `answered`, which updates the NewAllianceWarManager or the player and then fires an event.
 * Fights and reports take another way: fights travel with their event, and a report opens a
 * screen. Two action ids of this file's own let one server request have two meanings, so that
 * `answered` knows why the data was wanted.
 */
#include "game/alliancewar/NewAllianceWarHandle.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/mail/Email.h"
#include "sample/RecordReader.h"
#include "sample/role/Player.h"

#include <ranges>

using namespace engine;
using client::IoBuffer;
using Manager = NewAllianceWarManager;

namespace {

// Action ids of `GetWar` when it only asks for newer data, and of `GetReport` for a report that somebody has shared
enum { NewerData = 30, SharedReport = 123 };

// The count byte stands before the records; as an argument it is read before readRecords starts on
// the buffer.
Ref<Array> readFights(IoBuffer& reply) { return arrayOf(readRecords<NewAllianceWar_fightShowData>(reply, reply.readUnsignedByte())); }

void tellEnrolled()
{
    fire(Manager::eventChanged);
    // A handler of its own carries this question, so the one whose reply is being handled isn't
    // used again.
    make<NewAllianceWarHandle>()->getNewAllianceWarBuddle(); // asks whether the player can still enrol himself or his alliance
    queueToast("newAllianceWarTips_6");
}

void showReport(IoBuffer& reply, bool isShared)
{
    auto report = make<Email>();
    report->readNewAllianceWarFightDetail(&reply);
    report->setIsShared(isShared);
    // The check comes after reading, because only then is it known whether the reply held a whole
    // report. A broken one opens no screen.
    if (!reply.hasFailed())
        openScreen("NewAllianceWarFightReportBorder", report.get());
}

} // namespace

void NewAllianceWarHandle::initAllianceData() { access(ServerPort::newAllianceWar, command(NewAllianceWarRequest::GetWar)); }
void NewAllianceWarHandle::flushAllianceData()
{
    if (Global::isConnected()) // else the next login makes the screen ask
        askQuietly(ServerPort::newAllianceWar, command(NewAllianceWarRequest::GetWar), NewerData);
}

void NewAllianceWarHandle::getNewAllianceWarBuddle()
{
    // Without an alliance nothing is asked, and the bubble keeps its last state.
    if (Alliance::own())
        askQuietly(ServerPort::newAllianceWar, command(NewAllianceWarRequest::CheckEnrolment));
}

void NewAllianceWarHandle::enrollAllianceWarHandle() { order(ServerPort::newAllianceWar, command(NewAllianceWarRequest::EnrolAlliance)); }

void NewAllianceWarHandle::enrollPlayer(const FleetPreset& fleets)
{
    Command request = command(NewAllianceWarRequest::EnrolPlayer);
    FleetChoicer::writePlacesLast(request, fleets | std::views::reverse);
    order(ServerPort::newAllianceWar, request);
}

void NewAllianceWarHandle::getFightDataByRounds(int round)
{
    // The reply is read as fights only, so the round is remembered here and sent along with
    // eventFights.
    m_round = round;
    access(ServerPort::newAllianceWar, command(NewAllianceWarRequest::GetFights).number(round));
}

void NewAllianceWarHandle::getRankData()
{
    access(ServerPort::newAllianceWar, command(NewAllianceWarRequest::GetRanking).number(Manager::getInstance().getMyAllianceId()));
}

void NewAllianceWarHandle::get_remain_player_num_now()
{
    access(ServerPort::newAllianceWar, command(NewAllianceWarRequest::CountRemaining));
}

static Command reportRequest(int allianceId, int reportId, int round)
{
    // The request wants the round before the report's id, while the parameters here have them the
    // other way round.
    return command(NewAllianceWarRequest::GetReport).number(allianceId).number(round).number(reportId);
}

void NewAllianceWarHandle::getFightReportById(int allianceId, int reportId, int round)
{
    access(ServerPort::newAllianceWar, reportRequest(allianceId, reportId, round));
}

void NewAllianceWarHandle::getFightReportById_noShared(int allianceId, int reportId, int round)
{
    access(ServerPort::newAllianceWar, reportRequest(allianceId, reportId, round), SharedReport);
}

void NewAllianceWarHandle::action(client::ActionEvent& event)
{
    if (event.reply())
        return answered(event.actionId(), *event.reply());
    // The check for the bubble and the refresh of an open screen run by themselves, so their
    // failure stays silent. Other requests come from the player, who is told.
    bool hasPlayerAsked = event.actionId() != NewAllianceWarRequest::CheckEnrolment && event.actionId() != NewerData;
    if (hasPlayerAsked)
        tellFailure(event);
}

void NewAllianceWarHandle::answered(int action, IoBuffer& reply)
{
    Manager& war = Manager::getInstance();
    switch (action) {
    case NewAllianceWarRequest::GetWar:
        war.bytesReadData(&reply);
        // The data is stored even if the asker has gone; just the event that lets the screen open
        // is held back.
        if (m_asker.isThere())
            fire(Manager::eventLoaded);
        return;
    case NewerData:
        war.bytesReadData(&reply);
        return fire(Manager::eventChanged);
    case NewAllianceWarRequest::CheckEnrolment:
        Global::player->setNewAllianceWar_BubbleShow(reply.readBoolean());
        return fire(Manager::eventBubble);
    case NewAllianceWarRequest::EnrolAlliance:
        // The reply's arrival is enough to mark the alliance as enrolled; nothing is read from it.
        war.setenrollStage(true);
        return tellEnrolled();
    case NewAllianceWarRequest::EnrolPlayer:
        war.setPlayerEnrollStage(true);
        return tellEnrolled();
    case NewAllianceWarRequest::GetFights:
        return Global::globalListenerList->changeO(make<Integer>(m_round).get(), Manager::eventFights, readFights(reply).get());
    case NewAllianceWarRequest::GetRanking:
        war.bytesReadRanks(&reply);
        if (m_asker.isThere())
            fire(Manager::eventRanks);
        return;
    case NewAllianceWarRequest::GetReport:
    case SharedReport:
        if (m_asker.isThere())
            showReport(reply, action == SharedReport);
        return;
    case NewAllianceWarRequest::CountRemaining:
        // The enemy's number comes first in the reply, so these two reads can't change places.
        war.theEnemyAlliance.setRemainingPlayerNum(reply.readInt());
        war.setRemainingPlayerNum(reply.readInt());
        return fire(Manager::eventRemaining);
    }
}
