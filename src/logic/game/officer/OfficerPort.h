#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Receives what the server tells about the player's officers without being asked.
class OfficerPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::officer;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
