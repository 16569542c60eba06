#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// What the server tells of the material that the player's alliance collects for its wars
class AllianceWarPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::allianceWar;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
