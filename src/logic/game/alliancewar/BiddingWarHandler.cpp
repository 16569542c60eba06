/*
 * Sends the bidding war's requests to the alliance war port and handles the replies in `action`,
 * which tells them apart by the action id. Replies about bids and the war in general are read into
 * the BiddingWar singleton before an event is fired, so listeners find the new state there. A
 * fight report isn't stored in it but opened as a screen.
 */
#include "game/alliancewar/BiddingWarHandler.h"

#include "common/Requests.h"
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

void BiddingWarHandler::sendSetFleetSettingInfoToServer(const FleetPreset& fleet)
{
    // `action` registers this copy when the Enrol reply arrives, without reading a fleet from the
    // reply. Sending another fleet through the same handler before that would replace it.
    m_fleet = fleet;
    Command request = command(AllianceWarRequest::Enrol);
    FleetChoicer::writePlaces(request, fleet);
    order(ServerPort::allianceWar, request);
}

void BiddingWarHandler::sendBetOnIslandRequestToServer(int islandId, int amount)
{
    order(ServerPort::allianceWar, command(AllianceWarRequest::Bid).number(islandId).number(amount));
}

void BiddingWarHandler::getFightReportContentFromServer(int reportId)
{
    access(ServerPort::allianceWar, command(AllianceWarRequest::GetReport).number(reportId));
}

void BiddingWarHandler::getAllianceWarBriefInfoFromServer() { access(ServerPort::allianceWar, command(AllianceWarRequest::GetBiddingWar)); }

void BiddingWarHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    BiddingWar& war = BiddingWar::instance();
    switch (event.actionId()) {
    case AllianceWarRequest::Enrol:
        war.setRegisteredFleet(m_fleet);
        return fire(eventRegistered);
    case AllianceWarRequest::Bid:
        war.bytesReadIslandInfoArray(*reply);
        return fire(eventBid);
    case AllianceWarRequest::GetReport: {
        // Without the asker the report is dropped unread, whereas the other replies change
        // BiddingWar in any case.
        if (!m_asker.isThere())
            return;
        auto report = make<Email>();
        report->readAllianceWarFightDetail(reply);
        openScreen("ReadCrossServerFightReportBorder", report.get());
        return;
    }
    case AllianceWarRequest::GetBiddingWar:
        war.bytesReadBriefInfo(*reply);
        return fire(eventBriefInfo);
    }
}
