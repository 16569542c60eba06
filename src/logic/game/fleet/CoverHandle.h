#pragma once

#include "common/Requests.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Sends an order about a fleet that another player has sent to protect the home: let it fight, let it rest, send it
// back.
class CoverHandle : public engine::Object, public OrderSender {
public:
    static constexpr int eventCoverChanged = 1171;
    static constexpr int eventSentBack = 1173; // fired with the id of the fleet's event

    void doCover(int eventId) { send(FleetRequest::ChooseGuest, eventId, Cover); }
    void cancelCover(int eventId) { send(FleetRequest::DismissGuest, eventId, Cancel); }
    void back(int eventId) { send(FleetRequest::SendGuestBack, eventId, Back); }

    void action(client::ActionEvent& event) override;

private:
    enum Action { Cover = 3000, Cancel, Back };
    void send(int command, int eventId, Action action);

    int m_eventId = 0;
};
