#pragma once

#include "client/IoBuffer.h"
#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// The client port of battle notices. They need no answer: what a battle changes comes by the general push port.
class FightPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::battle;

    void transmit(client::Connect&, client::IoBuffer& body) override { body.readUnsignedByte(); }
};
