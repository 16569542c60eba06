#pragma once

#include "server/Command.h"

#include <string>

// One who plays on a game server full of others, without a connection and a game: his requests are served at once.
class ServedPlayer {
public:
    ServedPlayer(const std::string& account, practice::PlayerState (*begin)(int now));

    practice::PlayerState& state();
    practice::RealmState& realm() { return *world.realms[0]; }
    // The request begins with its command byte. An empty answer where it's refused; `refusal` tells why.
    client::IoBuffer ask(int serverPort, const client::IoBuffer& request);

    practice::World world;
    std::string refusal;
    const std::shared_ptr<practice::Session> line; // `later` holds what he was told

private:
    std::string m_account;
};
