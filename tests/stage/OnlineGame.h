#pragma once

#include "server/PracticeServer.h"

// The game's connection to a server, and the way to its game centre.
class ServerLink {
public:
    ServerLink(const std::string& gameAddress, const std::string& centreAddress);
    ~ServerLink();
};

// The same to a practice server of its own, for screens that ask something.
class OnlineGame {
public:
    explicit OnlineGame(practice::Options options = {})
        : server(std::move(options))
    {
    }

    practice::PracticeServer server;

private:
    ServerLink m_link { server.gameAddress(), server.centreAddress() };
};
