#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

#include <map>

class Player;

// What the game server tells of the player without being asked. Each kind is a row in the table of its feature; without a
// player, all of them are dropped.
class ForePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::news;

    using Push = void (*)(Player& player, client::IoBuffer& buffer);
    using Pushes = std::map<int, Push>; // by the type byte

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
