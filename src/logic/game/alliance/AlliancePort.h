#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Hears what the game server tells the members of an alliance, and players who join or lose one.
class AlliancePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::alliance;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
