#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Reads what the server tells of the material that the player's alliance collects for its wars, and of the bidding war.
class AllianceWarPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::allianceWar;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
