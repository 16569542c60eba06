#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Reads what the game server tells of activities without being asked.
class ActivityPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::activity;
    // Fired when the server has changed the activity "Days at sea": its screen has to ask for the days again.
    static constexpr int eventLoginDays = 1647;
    static constexpr int eventProgressive = 1653;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
