#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

// What the game server tells the members of an alliance, and who joins or loses one, on client port 2005.
class AlliancePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = 2005;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
