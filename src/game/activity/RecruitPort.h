#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

// What the game server tells of a newcomer's week without being asked, on client port 2011.
class RecruitPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = 2011;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
