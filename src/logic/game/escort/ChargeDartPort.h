#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

// Reads what the game server tells of convoys without being asked.
class ChargeDartPort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::escort;
    static constexpr int eventState = 2289; // fired when the player's own convoy has changed, or how often he can escort and plunder today
    static constexpr int eventNotice = 2293; // fired with changeO and the text

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
