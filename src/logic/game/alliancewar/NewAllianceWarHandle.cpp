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

Ref<Array> readFights(IoBuffer& reply)
{
    auto fights = readRecords<NewAllianceWar_fightShowData>(reply, reply.readUnsignedByte());
    return make<Array>(std::vector<Ref<Object>>(fights.begin(), fights.end()));
}

void tellEnrolled()
{
    fire(Manager::eventChanged);
    make<NewAllianceWarHandle>()->getNewAllianceWarBuddle(); // asks whether the player can still enrol himself or his alliance
    queueToast("newAllianceWarTips_6");
}

void showReport(IoBuffer& reply, bool isShared)
{
    auto report = make<Email>();
    report->readNewAllianceWarFightDetail(&reply);
    report->setIsShared(isShared);
    if (!reply.hasFailed())
        openScreen("NewAllianceWarFightReportBorder", report.get());
}

} // namespace

void NewAllianceWarHandle::ask(int command, int action, std::initializer_list<int> numbers)
{
    IoBuffer payload = ::command(command);
    for (int number : numbers)
        payload.writeInt(number);
    access(ServerPort::newAllianceWar, payload, action);
}

void NewAllianceWarHandle::askUnseen(int command, int action) { askQuietly(ServerPort::newAllianceWar, ::command(command), action); }

void NewAllianceWarHandle::initAllianceData() { ask(NewAllianceWarRequest::GetWar, NewAllianceWarRequest::GetWar); }
void NewAllianceWarHandle::flushAllianceData() { askUnseen(NewAllianceWarRequest::GetWar, NewerData); }

void NewAllianceWarHandle::getNewAllianceWarBuddle()
{
    if (Alliance::own())
        askUnseen(NewAllianceWarRequest::CheckEnrolment, NewAllianceWarRequest::CheckEnrolment);
}

void NewAllianceWarHandle::enrollAllianceWarHandle()
{
    order(ServerPort::newAllianceWar, command(NewAllianceWarRequest::EnrolAlliance), NewAllianceWarRequest::EnrolAlliance);
}

void NewAllianceWarHandle::enrollPlayer(const FleetPreset& fleets)
{
    IoBuffer payload = command(NewAllianceWarRequest::EnrolPlayer);
    FleetChoicer::writePlacesLast(payload, fleets | std::views::reverse);
    order(ServerPort::newAllianceWar, payload, NewAllianceWarRequest::EnrolPlayer);
}

void NewAllianceWarHandle::getFightDataByRounds(int round)
{
    m_round = round;
    ask(NewAllianceWarRequest::GetFights, NewAllianceWarRequest::GetFights, { round });
}

void NewAllianceWarHandle::getRankData()
{
    ask(NewAllianceWarRequest::GetRanking, NewAllianceWarRequest::GetRanking, { Manager::getInstance().getMyAllianceId() });
}
void NewAllianceWarHandle::get_remain_player_num_now()
{
    ask(NewAllianceWarRequest::CountRemaining, NewAllianceWarRequest::CountRemaining);
}

void NewAllianceWarHandle::getFightReportById(int allianceId, int reportId, int round)
{
    ask(NewAllianceWarRequest::GetReport, NewAllianceWarRequest::GetReport, { allianceId, round, reportId });
}

void NewAllianceWarHandle::getFightReportById_noShared(int allianceId, int reportId, int round)
{
    ask(NewAllianceWarRequest::GetReport, SharedReport, { allianceId, round, reportId });
}

void NewAllianceWarHandle::action(client::ActionEvent& event)
{
    if (event.reply())
        return answered(event.actionId(), *event.reply());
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
        war.theEnemyAlliance.setRemainingPlayerNum(reply.readInt());
        war.setRemainingPlayerNum(reply.readInt());
        return fire(Manager::eventRemaining);
    }
}
