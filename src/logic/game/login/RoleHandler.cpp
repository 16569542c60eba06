/*
 * Sends the orders that name, create or switch a role, and takes their answers in action(), which
 * tells them apart by the action id. send() keeps the name and the head in the object, because
 * named() needs them once the server has agreed. After naming, the running game goes on with the
 * changed player, while creating and switching both end in a new login.
 */
#include "game/login/RoleHandler.h"

#include "client/ActionEvent.h"
#include "client/TcpConnectProducer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/chat/MessageHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/main/ReinforcementsHandler.h"
#include "game/settings/HeadHandler.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

constexpr int actionCreate = 3000;
constexpr int actionName = 3001;

constexpr int firstHead = 50001;

constexpr const char* alreadyCreated = "had created player";

} // namespace

void RoleHandler::name(const std::string& name, Head head) { send(name, head, actionName); }

void RoleHandler::create(const std::string& name, Head head) { send(name, head, actionCreate); }

void RoleHandler::send(const std::string& name, Head head, int action)
{
    m_name = name;
    m_head = head;
    client::IoBuffer request;
    request.writeUtf(LoginHandle::instance().getLoginAccount());
    request.writeUtf(LoginHandle::instance().getLoginSid());
    request.writeUtf(name);
    request.writeShort(head);
    order(ServerPort::role, request, action);
}

void RoleHandler::switchTo(int roleId) { order(ServerPort::player, command(PlayerRequest::SwitchRole).number(roleId)); }

void RoleHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        std::string reason = event.errorMessage();
        // This one refusal means that a role exists already, so the player is led back to the
        // login scene once he has confirmed. Other failures are only told.
        if (reason != alreadyCreated)
            return tellFailure(event);
        return PromptDialogLayer::ask(Global::translate(reason), "ok", [](Object*) { LoginRoad::returnLoginScene(); });
    }
    if (event.actionId() == actionName)
        return named(*event.reply());
    if (event.actionId() == PlayerRequest::SwitchRole) {
        // What belongs to the former role has to go before logInAgain() starts the login for the
        // new one. A creation skips this block and goes straight to the login.
        PromptManager::instance()->clear();
        if (Global::player)
            Global::player->getIsland()->stopTimer();
        Global::connect = nullptr; // drops requests for the former role
        LoginHandle::instance().reset();
    }
    LoginRoad::logInAgain();
}

void RoleHandler::named(client::IoBuffer& reply)
{
    Player& player = *Global::player;
    player.setName(m_name);
    // Heads count from Man = 1, so Man gives 50001 and Woman 50001 + 2 - 1 = 50002. The picture's
    // name uses the bare number, as in player_head2.png.
    player.setCurrHeadSid(firstHead + m_head - Man);
    player.setStyle("player_head" + std::to_string(m_head) + ".png");
    player.setIsRoleCreated(true);
    ReinforcementsHandler::read(reply);
    make<MessageHandler>()->getLatestMessages(); // the player has received no lines of the chats during the tutorial
    for (int event : { HeadHandler::eventHead, Player::eventChanged })
        fire(event);
    fire(eventNamed, this);
}
