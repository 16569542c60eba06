#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// What the game server tells of the activities without being asked.
class ActivityPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::activity;
    static constexpr int eventLoginDays = 1647; // they have to be asked for anew
    static constexpr int eventProgressive = 1653;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
