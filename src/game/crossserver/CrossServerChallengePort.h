#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// What the game server tells of the ladder of all servers without being asked
class CrossServerChallengePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::ladder;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
