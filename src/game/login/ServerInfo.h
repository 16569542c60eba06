#pragma once

#include "game/login/ServerEntry.h"

// Opens the list of servers, and is told which one the player has picked.
class ServerInfo {
public:
    virtual ~ServerInfo() = default;
    virtual void setServerInfo(const ServerEntry& server) = 0;
    virtual ServerEntry getServerInfo() const = 0; // where he is now
    // Whether the list begins with all servers and not with those that he knows.
    virtual bool wantsAllServers() const { return false; }
};
