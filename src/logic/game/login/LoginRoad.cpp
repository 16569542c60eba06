#include "game/login/LoginRoad.h"

#include "client/ActionEvent.h"
#include "client/BuiltInPorts.h"
#include "client/Client.h"
#include "client/TcpConnectProducer.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Settings.h"
#include "extHelper/User.h"
#include "game/core/AudioManager.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/guide/EquipmentManager.h"
#include "game/guide/GuideManager.h"
#include "game/guide/LottoManager.h"
#include "game/login/AccountHandler.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "game/spy/spyGuideManager.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

void connectTo(const std::string& address)
{
    Global::connect = nullptr; // ends the old connection first
    Global::connect = make<client::TcpConnectProducer>(address);
}

bool isConnectedTo(const std::string& address) { return Global::connect && Global::connect->getUrl().equals(client::URL(address)); }

// From now on, LoginHandle logs in again whenever the connection comes back.
void keepLoggedIn() { Global::connect->setListener(&LoginHandle::instance()); }

void readRolesSwitches()
{
    Global::flag = Settings::instance().getInteger(Global::roleKey("prompt_keys"));
    Global::islandTip = Settings::instance().getBool(Global::roleKey("islandTips"));
}

} // namespace

LoginRoad& LoginRoad::instance()
{
    static auto* road = [] {
        auto* made = new LoginRoad;
        Global::globalListenerList->addListener(made);
        return made;
    }();
    return *road;
}

void LoginRoad::logIn(const LoginTarget& target, Otherwise otherwise)
{
    if (target.server.address.empty())
        return;
    LoginRoad& road = instance();
    // A login that is still under way may wait for the connection with a request, and the connection keeps only one. So
    // the new login gets a connection of its own.
    if (road.m_target || !isConnectedTo(target.server.address))
        connectTo(target.server.address);
    road.m_target = target;
    road.m_otherwise = otherwise;
    LoginHandle::instance().login(target);
}

void LoginRoad::logInAgain() { logIn(LastLogin::get()); }

std::string LoginRoad::getServerName()
{
    const std::optional<LoginTarget>& target = instance().m_target;
    return target ? target->server.name : LastLogin::get().server.name;
}

void LoginRoad::change(Object*, int code)
{
    if (code == LoginHandle::eventLoaded)
        enterGame();
    else if (code == LoginHandle::eventNoRole)
        arrive("CreateRoleScene");
}

void LoginRoad::changeO(Object*, int code, Object* parameter)
{
    auto* failure = as<client::ServerException>(parameter);
    if (code == client::LoginCollisionPort::eventCollision) {
        returnLoginScene(); // the account is played on another device, so nothing could be done here any more
        return showDialog("idCollision", textOf(parameter));
    }
    if (code == LoginHandle::eventRolesToBind)
        arrive("BindRoleBorder", parameter);
    else if (failure && (code == LoginHandle::eventFailed || code == LoginHandle::eventRefused))
        fail(code, failure->message);
}

void LoginRoad::arrive(const char* screen, Object* parameter)
{
    if (m_target)
        LastLogin::set(*std::exchange(m_target, {}));
    keepLoggedIn();
    openScreen(screen, parameter);
}

// A player who has only been logged in again stays where he is. If another player has come in his place, the game
// begins anew.
void LoginRoad::enterGame()
{
    bool isUnderWay = m_target.has_value();
    if (isUnderWay)
        LastLogin::set(*std::exchange(m_target, {}));
    readRolesSwitches();
    const int role = Global::player->getId();
    const bool isAnother = m_roleId != 0 && m_roleId != role;
    if (!isUnderWay && !isAnother)
        return;
    m_roleId = role;
    EquipmentManager::leave();
    LottoManager::leave();
    spyGuideManager::destroy();
    OfficerSystem::forgetOpenedScenes();
    keepLoggedIn();
    if (!GuideManager::guideAction())
        openScreen("MainScene");
    AccountHandler::tellFormerBinding();
}

void LoginRoad::fail(int event, const std::string& reason)
{
    bool isUnderWay = m_target.has_value();
    m_target.reset();
    if (!isUnderWay) { // an automatic login has failed; after a time-out, the game tries again
        if (reason != client::ServerException::timeOut)
            returnLoginScene(reason);
        return;
    }
    if (m_otherwise == Otherwise::LoginScreen || (m_otherwise == Otherwise::FormerServer && event == LoginHandle::eventRefused))
        return returnLoginScene(reason);
    if (m_otherwise == Otherwise::FormerServer) {
        connectTo(LastLogin::get().server.address);
        keepLoggedIn();
    } else if (event == LoginHandle::eventFailed) {
        return;
    }
    showDialogText(refusalText(reason));
}

void LoginRoad::returnLoginScene(const std::string& message)
{
    User::Logout();
    sdkReturnLoginScene(message);
}

void LoginRoad::sdkReturnLoginScene(const std::string& message)
{
    instance().m_target.reset();
    LoginHandle::instance().reset();
    if (Global::player)
        Global::player->getIsland()->stopTimer();
    Global::connect = nullptr;
    // No answer can come any more. Whatever tells the player so now goes with the old screen, and nothing keeps him waiting.
    quietly([] {
        Global::handle->giveUp();
        client::dataAccessHandler()->giveUp();
    });
    PromptManager::instance()->clear();
    AnimationLayer::instance()->clear();
    EquipmentManager::leave();
    LottoManager::leave();
    AudioManager::instance()->stopMusic();
    auto reason = make<String>(message);
    openScreen("RealLoginScene", reason);
    AccountHandler::tellUnheard(LastLogin::get().account);
}
