#pragma once

#include "engine/base/Object.h"
#include "game/login/ServerInfo.h"

// Takes a player who is in the game to another server, with the account that he plays with.
class ChangeServerHandler : public engine::Object, public ServerInfo {
public:
    static ChangeServerHandler& instance();

    void setServerInfo(const ServerEntry& server) override;
    ServerEntry getServerInfo() const override;
};
