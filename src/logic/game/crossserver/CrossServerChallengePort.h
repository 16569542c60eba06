#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Reads what the game server pushes about the ladder of all servers.
class CrossServerChallengePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::ladder;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
