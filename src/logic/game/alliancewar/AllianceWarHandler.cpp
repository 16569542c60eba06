/*
 * Sends the player's orders and turns each outcome into changes of AllianceWar, followed by an
 * event. A reply goes from action to answered; without one, the failure is told, and for donations
 * and improvements an event reports it. Two members carry knowledge from the request to its
 * answer: the number of donations before the order, and the callback of the question about
 * buildings.
 */
#include "game/alliancewar/AllianceWarHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

void AllianceWarHandler::donateResource()
{
    // Lets answered find out whether a push has already counted this donation.
    m_donateCount = AllianceWar::instance().getResource().getDonateCount();
    order(ServerPort::allianceWar, command(AllianceWarRequest::Donate));
}

void AllianceWarHandler::exChangeProp(int propSid)
{
    order(ServerPort::allianceWar, command(AllianceWarRequest::Exchange).number16(propSid));
}

void AllianceWarHandler::getAllianceTechBuildingBriefInfoFromServer(std::function<void()> arrived)
{
    // Each question replaces the callback of the one before, even with an empty one.
    m_arrived = std::move(arrived);
    access(ServerPort::allianceWar, command(AllianceWarRequest::GetBuildings));
}

void AllianceWarHandler::sendImproveAllianceTechBuildingRequestToServerWithSid_TechPointUsed(int sid, int points)
{
    order(ServerPort::allianceWar, command(AllianceWarRequest::Improve).number16(sid).number(points));
}

void AllianceWarHandler::action(client::ActionEvent& event)
{
    if (event.reply())
        return answered(event.actionId(), *event.reply());
    tellFailure(event);
    if (event.actionId() == AllianceWarRequest::Donate) {
        // Ends isDonationWaiting until bytesRead takes in a whole new record.
        AllianceWar::instance().setRefused();
        fire(AllianceWar::eventDonated);
    } else if (event.actionId() == AllianceWarRequest::Improve) {
        fire(AllianceWar::eventNotImproved);
    }
}

void AllianceWarHandler::answered(int action, IoBuffer& reply)
{
    AllianceWar& war = AllianceWar::instance();
    switch (action) {
    case AllianceWarRequest::Donate: // the server pushes the number of donations, too, but the next price has to be right at once
        // With 2 donations before the order, the result is 3 whether the push has come (max(3, 3))
        // or not (max(2, 3)). Adding 1 to the current number would give 4 in the first case.
        war.getResource().setDonateCount(std::max(war.getResource().getDonateCount(), m_donateCount + 1));
        queueToast("allianceWarResourceDonateSuccess");
        return fire(AllianceWar::eventDonated);
    case AllianceWarRequest::GetBuildings:
        war.bytesReadAllianceWarTechBuildingInfoArray(&reply);
        // Called after the reading, so that the callback finds the new levels.
        if (m_arrived)
            m_arrived();
        return fire(AllianceWar::eventBuildings);
    case AllianceWarRequest::Improve: {
        war.bytesReadAllianceWarTechBuildingInfoArray(&reply);
        // The flag stands behind the building records, so these have to be read first.
        auto hasRisen = make<Bool>(reply.readBoolean());
        return Global::globalListenerList->changeO(nullptr, AllianceWar::eventImproved, hasRisen.get());
    }
    case AllianceWarRequest::Exchange:
        return exchanged(reply.readUnsignedShort());
    }
}

void AllianceWarHandler::exchanged(int propSid)
{
    // The shop may have been replaced since the order. If it no longer lists the prop, there is
    // nothing to count.
    AllianceProp* good = AllianceWar::instance().getResource().getAlliancePropBySid(propSid);
    if (!good)
        return;
    good->setExchangeCount(good->getExchangeCount() + 1);
    // A prop without a template is counted all the same; just the toast is left out.
    if (const Prop* prop = PropFactory::instance()->getSample<Prop>(propSid))
        queueToast("exchangePropPrompt", Global::translate(prop->getName()));
    fire(AllianceWar::eventExchanged);
}
