#pragma once

#include "game/login/ServerEntry.h"

// Whoever opens the list of servers implements this, and so hears which server the player has picked.
class ServerInfo {
public:
    virtual ~ServerInfo() = default;
    virtual void setServerInfo(const ServerEntry& server) = 0;
    virtual ServerEntry getServerInfo() const = 0; // the server where the player is, or the one that he has picked last
    // Whether the list begins with all servers, and not with those that the player knows
    virtual bool wantsAllServers() const { return false; }
};
