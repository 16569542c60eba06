#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"
#include "game/core/ClientPort.h"

// What the server tells of the material that the player's alliance collects for its wars
class AllianceWarPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::allianceWar;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
