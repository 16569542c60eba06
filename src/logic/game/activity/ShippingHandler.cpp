/*
 * Requests a voyage, lets the ShippingActivity record read the reply, and announces the arrival
 * with the awards found.
 */
#include "game/activity/ShippingHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/ShippingActivity.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void ShippingHandler::sendShippingRequestToServerWithTargetShippingPortSid(int portSid)
{
    order(ServerPort::activity, command(ActivityRequest::SailToPort).number16(portSid));
}

void ShippingHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        // Runs only on failure; success is told by the event.
        return m_refused();
    }
    auto* voyages = ActivityManager::find<ShippingActivity>();
    if (!voyages)
        return;
    // Reading moves the ship first, so listeners already see the new port.
    auto awards = engine::make<AwardList>(voyages->bytesReadVoyage(event.reply()));
    Global::globalListenerList->changeO(nullptr, ShippingActivity::eventArrival, awards.get());
}
