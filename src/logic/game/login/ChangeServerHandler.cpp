#include "game/login/ChangeServerHandler.h"

#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginRoad.h"

ChangeServerHandler& ChangeServerHandler::instance()
{
    static auto* handler = new ChangeServerHandler;
    return *handler;
}

ServerEntry ChangeServerHandler::getServerInfo() const { return LastLogin::get().server; }

void ChangeServerHandler::setServerInfo(const ServerEntry& server)
{
    LoginTarget target = LastLogin::get();
    if (server.address == target.server.address)
        return showDialog("u r here");
    if (server.name.empty() || server.address.empty())
        return;
    PromptManager::instance()->clear();
    target.server = server;
    LoginRoad::logIn(target, LoginRoad::Otherwise::FormerServer);
}
