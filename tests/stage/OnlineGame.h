#pragma once

#include "server/PracticeServer.h"

// Connects the game to a server, and tells the game where the game centre is.
class ServerLink {
public:
    ServerLink(const std::string& gameAddress, const std::string& centreAddress);
    ~ServerLink();
};

// A practice server of the test's own, with the game connected to it, for screens that send requests.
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
