#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

// What the game server tells of the player's officers without being asked, on client port 2008.
class OfficerPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = 2008;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
