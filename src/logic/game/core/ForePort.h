#pragma once

#include "client/TransmitHandler.h"
#include "common/ClientPort.h"
#include "engine/base/Object.h"

#include <map>

class Player;

// Receives the game server's pushes: news of the player that the game hasn't asked for. Each feature lists its pushes
// in a table. While nobody is logged in, pushes are dropped.
class ForePort : public engine::Object, public client::TransmitHandler {
public:
    static constexpr int clientPort = ClientPort::news;

    using Push = void (*)(Player& player, client::IoBuffer& buffer);
    using Pushes = std::map<int, Push>; // the key is the push's first byte, its type

    void transmit(client::Connect& connection, client::IoBuffer& buffer) override;
};
