#pragma once

#include "game/login/ServerEntry.h"

// Is told which server the player has picked from the list.
class ServerInfo {
public:
    virtual ~ServerInfo() = default;
    virtual void setServerInfo(const ServerEntry& server) = 0;
    virtual const ServerEntry& getServerInfo() const = 0;
};
