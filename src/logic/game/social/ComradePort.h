#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// What the game server tells, without being asked, of the comrades: those who play because the player has invited them
class ComradePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::comrade;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
