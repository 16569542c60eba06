/*
 * Carries a login through its steps: the account is certified, the sid from that goes out in a
 * login request, and once this is accepted a load request fetches the player. Certify reports
 * through changeO and changeOO, the requests report through action, and listeners learn the
 * outcome from events. m_sid and m_roleId lead from step to step, while forgottenRole decides how
 * much cached data is dropped. When a connection comes back, change starts a shorter way with the
 * known sid, which returns to certifying if the server refuses it.
 */
#include "game/login/LoginHandle.h"

#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/TcpConnectProducer.h"
#include "common/PlayerOption.h"
#include "common/ServerPort.h"
#include "engine/file/Settings.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/campaign/FightMode.h"
#include "game/chat/MessageHandler.h"
#include "game/chat/MessagePort.h"
#include "game/core/Notice.h"
#include "game/core/OSUidKit.h"
#include "game/core/OrderSender.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "game/login/AccountRecords.h"
#include "game/login/Certify.h"
#include "game/login/GameVerificationManager.h"
#include "game/login/LastLogin.h"
#include "game/login/LoadReply.h"
#include "game/login/ProtectedSettings.h"
#include "game/login/Shared.h"
#include "game/mail/EmailPort.h"
#include "game/main/ServerNews.h"
#include "game/ship/EquipmentHandler.h"
#include "game/shop/ShopRules.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

constexpr int actionLogin = 2000;
constexpr int actionReLogin = 2001;
constexpr int actionLoad = 2002;
constexpr int shortestPause = 1000;
constexpr std::size_t roleToBind = 5; // index in the result of Certify: a role that the account may take over
constexpr const char* guestName = "guest"; // the names that the server gives to guests begin with this

int forgottenRole = 0; // role that the game is logging in once more, and whose data it keeps; 0 during any other login

bool isTimeOut(const Object* exception)
{
    auto* failure = as<const client::ServerException>(exception);
    return failure && failure->message == client::ServerException::timeOut;
}

void forgetEnteredScreens()
{
    Global::tittleSystemEnterPromptType = Global::tittleSystemEnterPromptSid = -1;
    GameVerificationManager::waiting = nullptr;
    Global::hasCreatedMainScene = false;
}

// Drops what the former role has left behind, but for its PlayerParts, which go with the player.
void clearDataCache()
{
    PromptManager::instance()->clear();
    EfficientPromotionsHandler::m_promotionArray.clear();
    EfficientPromotionsHandler::luckDrawPromotion = nullptr;
    EfficientPromotionsHandler::m_bulletinArray.clear();
    ServerNews::waiting.clear();
    EmailPort::clear();
    MessagePort::clear();
    GuideManager::clearXml();
    MonthCardRules::isShowMonthAni = true;
    FightMode::areSeen = false;
    forgetEnteredScreens();
}

// Drops what may have changed while the same player was away.
void reloginClearDataCache()
{
    EfficientPromotionsHandler::m_bulletinArray.clear();
    EmailPort::clear(true);
    MessagePort::reloginClear();
    forgetEnteredScreens();
}

void startPlayer()
{
    Player* player = Global::player.get();
    player->getIsland()->pushStart();
    cancelAllNotice(); // some may be another player's, or tell of a job that was cancelled without an answer
    // The new notices must follow the cancelling, which would otherwise take them away too.
    Global::fleetStaysNotice(player);
    Global::protectNotice(player);
    Global::pushReinforcements(player);
    Global::noticeEnergyReward();
    for (int option : { PlayerOption::FinishedWork, PlayerOption::FullEnergy, PlayerOption::OnlineRewards })
        Global::noticeAll(option, player->getIsland()->optCheck(option));
    if (GuideManager::checkGuide())
        make<MessageHandler>()->getLatestMessages();
}

} // namespace

LoginHandle& LoginHandle::instance()
{
    // Never deleted, so the handle stays valid for a connection that has it as listener.
    static auto* handle = new LoginHandle;
    return *handle;
}

void LoginHandle::wait()
{
    // A Busy that is already there is kept, since emplace would end it and begin another.
    if (!m_busy)
        m_busy.emplace();
}

// Forgets only what is in memory. The sid in ProtectedSettings stays, and reLogin reads it when
// m_sid is empty.
void LoginHandle::reset()
{
    GuideManager::leave();
    clear();
    m_attempt = nullptr;
    m_busy.reset();
    m_report->stop();
    m_sid.clear();
    m_account.clear();
    m_roleId = forgottenRole = 0;
    m_isLoaded = false;
}

void LoginHandle::login(const LoginTarget& target)
{
    clear();
    // With 0 here, the answer to the login request leads to the full clearDataCache, even if the
    // same role comes back.
    forgottenRole = 0;
    certify(target);
    wait();
}

// The account goes out together with the device's id: "ann" on the device "D1" becomes "ann|D1".
// Whether it is a social account is noted now, because rememberAccount needs that later, when the
// target is no longer at hand.
void LoginHandle::certify(const LoginTarget& target)
{
    m_isSocial = ::Shared::isSocial(target.account);
    std::string account = target.account + "|" + Global::OS_UDID;
    m_attempt = make<client::Certify>(Global::connect.get(), account, target.getPassword(), this, target.server.address);
    m_attempt->run();
}

void LoginHandle::login()
{
    std::int64_t now = client::currentTimeMillis();
    // A call that comes too early is dropped without an event. After a login at 5000, one at 5999
    // does nothing and one at 6000 goes through.
    if (now < m_nextLogin)
        return;
    m_nextLogin = now + shortestPause;
    forgottenRole = m_roleId;
    client::IoBuffer request;
    request.writeUtf(m_sid);
    request.writeInt(m_roleId);
    askQuietly(ServerPort::login, request, actionLogin);
    wait();
}

// After a time-out a fresh connection may be better. Once it is there, the game logs in again.
void LoginHandle::fail(int event, const Ref<Object>& exception)
{
    // The attempt and the waiting end before the listeners hear of the failure, since LoginRoad
    // may call reset in response.
    m_attempt = nullptr;
    m_busy.reset();
    if (isTimeOut(exception) && Global::connect)
        Global::connect->retry();
    Global::globalListenerList->changeO(this, event, exception);
}

void LoginHandle::changeO(Object*, int, Object* exception) { fail(eventFailed, exception); }

void LoginHandle::changeOO(Object*, int, Object* roleId, Object* answer)
{
    auto* result = as<Array>(answer);
    m_roleId = as<Integer>(roleId)->value;
    m_sid = textOf(result->at(2));
    m_account = textOf(result->at(3));
    m_attempt = nullptr;
    // Stored and flushed at once, so that reLogin can still find the sid when the one in memory is
    // gone.
    ProtectedSettings::setText(LOGIN_SID, m_sid);
    Settings::instance().flush();
    Ref<Array> roles = result->at<Array>(roleToBind);
    if (roles->size() == 0)
        return continueLogin();
    // The login stops here while the player decides about the role, so nothing may keep him
    // waiting. LoginRoad::logInAgain can start it afresh afterwards.
    m_busy.reset();
    Global::globalListenerList->changeO(this, eventRolesToBind, roles);
}

// Without a role there is nothing to load, so the login ends with eventNoRole and no request is
// sent.
void LoginHandle::continueLogin()
{
    if (m_roleId == 0) {
        m_busy.reset();
        return fire(eventNoRole, this);
    }
    client::IoBuffer request;
    request.writeUtf(m_sid);
    askQuietly(ServerPort::login, request, actionLogin);
}

void LoginHandle::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        // The player has logged in on another device, and stays there.
        const bool isElsewhere = event.errorMessage() == "login_in_use";
        // A refused sid is worth a fresh proof of the account. After a time-out the sid is kept,
        // and fail asks for another connection instead.
        if (event.actionId() == actionReLogin && !isTimeOut(event.parameter()) && !isElsewhere)
            return certifyAgain();
        return fail(eventRefused, event.parameter());
    }
    switch (event.actionId()) {
    case actionLogin:
        OrderSender::forgetUnderWay();
        // If role 7 was noted and the account still leads to role 7, only the data that may be
        // outdated goes. If it now leads to role 9, or nothing was noted, everything goes.
        if (forgottenRole && forgottenRole == m_roleId)
            reloginClearDataCache();
        else
            clearDataCache();
        forgottenRole = 0;
        load();
        rememberAccount();
        break;
    case actionReLogin:
        loggedInAgain();
        break;
    case actionLoad:
        loaded(*event.reply());
        break;
    }
}

void LoginHandle::rememberAccount() const
{
    // Guests are told by their prefix, so an account such as "guest12" isn't recorded.
    if (!m_isSocial && !m_account.starts_with(guestName))
        AccountRecords::put(m_account);
}

void LoginHandle::load()
{
    client::IoBuffer request;
    request.writeInt(m_roleId);
    askQuietly(ServerPort::load, request, actionLoad);
}

void LoginHandle::loaded(client::IoBuffer& reply)
{
    if (!LoadReply::read(reply))
        return fail(eventRefused, make<client::ServerException>("connect server error"));
    m_busy.reset();
    m_isLoaded = true;
    // The player in the answer decides which role this is. If role 7 was asked for and 9 arrives,
    // the lighter clearing done before isn't enough, so the full one follows.
    const int before = std::exchange(m_roleId, Global::player->getId());
    if (m_roleId != before)
        clearDataCache();
    // Must come before eventLoaded, on which LoginRoad asks GuideManager whether a guide takes the
    // place of the main screen.
    GuideManager::enter();
    fire(eventLoaded, this);
    tellPlayerReplaced();
    startPlayer();
    m_report->start();
}

bool LoginHandle::isLoaded() const { return m_isLoaded && Global::isConnected(); }

void LoginHandle::tellPlayerReplaced()
{
    EfficientPromotionsHandler::forgetEndedOffers();
    EfficientPromotionsHandler::renewActivities();
    make<NewAllianceWarHandle>()->getNewAllianceWarBuddle();
    fire(eventPlayerReplaced);
    Global::globalListenerList->changeO(nullptr, EquipmentHandler::eventReplaced, nullptr);
}

// LoginRoad sets this listener only when a login has arrived, or on the way back to the former
// server. A new connection for a first login therefore doesn't set off reLogin as well.
void LoginHandle::change(Object*, int code)
{
    if (code == client::TcpConnectProducer::eventConnected)
        reLogin();
    else if (code == client::Connect::eventEnded) {
        m_report->stop();
        m_isLoaded = false;
    }
}

void LoginHandle::reLogin()
{
    clear(); // requests on the former connection won't be answered any more
    m_attempt = nullptr;
    // The new login request runs without a Busy; loggedInAgain raises one for the loading.
    m_busy.reset();
    if (m_sid.empty())
        m_sid = ProtectedSettings::getText(LOGIN_SID);
    if (m_sid.empty())
        return certifyAgain();
    client::IoBuffer request;
    request.writeUtf(m_sid);
    askQuietly(ServerPort::login, request, actionReLogin);
}

// Proves the account once more, since the server doesn't know the login any more.
void LoginHandle::certifyAgain()
{
    // The stored sid must go too, or the next reLogin would pick it up and be refused again.
    m_sid.clear();
    ProtectedSettings::setText(LOGIN_SID, {});
    Settings::instance().flush();
    LoginTarget last = LastLogin::get();
    if (checkBind(last.server.address))
        return fail(eventRefused, make<client::ServerException>("login_elsewhere"));
    // Noted before certify, because changeOO overwrites m_roleId, and action compares the two.
    forgottenRole = m_roleId;
    certify(last);
}

void LoginHandle::loggedInAgain()
{
    OrderSender::forgetUnderWay();
    reloginClearDataCache();
    fire(eventLoggedInAgain, this);
    // The role is the one known from before, since nothing is read from this answer. It is 0 after
    // reset, for example, and then there is nothing to load.
    if (m_roleId == 0)
        return fire(eventWithoutRole, this);
    wait();
    load();
}

void LoginHandle::noteServerSwitch() { client::saveKeyChainInfo(BIND_FLAG_KEY, LastLogin::get().server.address); }

// Only the part before the first "|" counts. With "A|B" in the keychain, "A" gives false and "C"
// gives true; without an entry the result is false.
bool LoginHandle::checkBind(const std::string& address)
{
    std::string bound = client::getKeyChainInfo(BIND_FLAG_KEY);
    return !bound.empty() && str_kit::split(bound, "|").front() != address;
}
