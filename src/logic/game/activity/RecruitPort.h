#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Reads what the game server tells of a newcomer's first week without being asked.
class RecruitPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::recruit;

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
