#pragma once

#include "client/IoBuffer.h"
#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Receives the server's notices about battles. The game ignores them, since the changes that a battle brings come to other ports.
class FightPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::battle;

    void transmit(client::Connect&, client::IoBuffer& body) override { body.readUnsignedByte(); }
};
