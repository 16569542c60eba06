/*
 * Sends the player's orders and questions about the bidding war and takes in their answers. Each
 * request carries its command number and uses the same number as its action id, by which `action`
 * tells the answers apart. Enrolments and bids go out as orders, reports and the brief information
 * by `access`. Answers change BiddingWar before their event is fired, except a report, which goes
 * straight to its screen.
 */
#include "game/alliancewar/BiddingWarHandler.h"

#include "common/ServerPort.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/mail/Email.h"

using namespace engine;
using client::IoBuffer;

namespace {

// Numbers of the requests. They also tell the answers apart.
enum Command { Enrol = 3, Bid, Report = 6, Brief = 9 };

} // namespace

void BiddingWarHandler::sendSetFleetSettingInfoToServer(const FleetPreset& fleet)
{
    // Kept until the answer comes, since the fleet isn't read from the reply. Another enrolment
    // through the same object before then would overwrite it.
    m_fleet = fleet;
    IoBuffer payload = command(Enrol);
    FleetChoicer::writePlaces(payload, fleet);
    order(ServerPort::allianceWar, payload, Enrol);
}

void BiddingWarHandler::sendBetOnIslandRequestToServer(int islandId, int amount)
{
    IoBuffer payload = command(Bid);
    payload.writeInt(islandId);
    payload.writeInt(amount);
    order(ServerPort::allianceWar, payload, Bid);
}

void BiddingWarHandler::getFightReportContentFromServer(int reportId)
{
    IoBuffer payload = command(Report);
    payload.writeInt(reportId);
    access(ServerPort::allianceWar, payload, Report);
}

void BiddingWarHandler::getAllianceWarBriefInfoFromServer() { access(ServerPort::allianceWar, command(Brief), Brief); }

void BiddingWarHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // Without a reply BiddingWar stays as it was, and no event is fired.
    if (!reply)
        return tellFailure(event);
    BiddingWar& war = BiddingWar::instance();
    switch (event.actionId()) {
    case Enrol:
        war.setRegisteredFleet(m_fleet);
        return fire(eventRegistered);
    case Bid:
        war.bytesReadIslandInfoArray(*reply);
        return fire(eventBid);
    case Report: {
        auto report = make<Email>();
        report->readAllianceWarFightDetail(reply);
        openScreen("ReadCrossServerFightReportBorder", report.get());
        return;
    }
    case Brief:
        war.bytesReadBriefInfo(*reply);
        return fire(eventBriefInfo);
    }
}
