#pragma once

#include "server/Command.h"

#include <string>

// A player on a game server with many others, without a connection and a game: the server answers his requests at once.
class ServedPlayer {
public:
    ServedPlayer(const std::string& account, practice::PlayerState (*begin)(int now));

    practice::PlayerState& state();
    practice::RealmState& realm() { return *world.realms[0]; }
    // Sends a request, which begins with its command byte. If the server refuses, the answer is empty, and `refusal`
    // tells why.
    client::IoBuffer ask(int serverPort, const client::IoBuffer& request);

    practice::World world;
    std::string refusal;
    const std::shared_ptr<practice::Session> line; // its member `later` holds the news that the server has sent the player

private:
    std::string m_account;
};
