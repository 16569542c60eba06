#include "game/login/AccountHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/file/Settings.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Notice.h"
#include "game/core/PromptManager.h"
#include "game/core/RoleStore.h"
#include "game/core/Tell.h"
#include "game/core/TempPlayer.h"
#include "game/guide/EquipmentManager.h"
#include "game/guide/LottoManager.h"
#include "game/guide/OfficerSystemGuideManager.h"
#include "game/login/AccountRecords.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/Shared.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

constexpr int actionBind = 3000;
constexpr int actionLock = 3002;
constexpr int actionBindRole = 3003;
constexpr int actionBindSocially = 3004;
constexpr int actionUnlock = 10004;

constexpr int isBound = 8;
constexpr int isFull = 4;

// A binding whose answer got lost, until the next login. The server may have done it: if the player bound his role once
// more before that is known, his port could end up under an address that the device doesn't remember.
Ref<AccountHandler> unheard;
bool hasJustRead = false; // whether a player on his way to the login screen knows already where his port may be
Weak<AccountHandler> latest; // the latest binding since the game was started; null when nothing more can come of it

// The setting with the latest binding that nobody has answered: the role's id, its account and the account that it is to
// get, each on a line, and a line for each role in settledRoles. The player may end the game before the answer comes.
constexpr const char* unheardBinding = "unheardBinding";

struct Binding {
    std::string role;
    std::string account;
    std::string wanted;
    std::vector<std::string> settledRoles; // those with which he has decided to stay in an empty port, the latest last

    bool isSettled(const std::string& id) const { return std::ranges::find(settledRoles, id) != settledRoles.end(); }
};

Binding keptBinding()
{
    std::vector<std::string> lines = str_kit::split(Settings::instance().getText(unheardBinding), "\n");
    lines.resize(std::max<std::size_t>(lines.size(), 3));
    return { lines[0], lines[1], lines[2], { lines.begin() + 3, lines.end() } };
}

void keepBinding(const std::string& lines)
{
    Settings::instance().setText(unheardBinding, lines);
    Settings::instance().flush();
}

void settle(const std::string& role)
{
    constexpr std::size_t mostRoles = 25; // a guest who gives up his port gets another role each time
    Binding binding = keptBinding();
    binding.settledRoles.push_back(role);
    if (binding.settledRoles.size() > mostRoles)
        binding.settledRoles.erase(binding.settledRoles.begin());
    std::string lines = binding.role + "\n" + binding.account + "\n" + binding.wanted;
    for (const std::string& settled : binding.settledRoles)
        lines += "\n" + settled;
    keepBinding(lines);
}

std::string ownRole() { return Global::player ? std::to_string(Global::player->getId()) : std::string(); }

// As the server does, takes an address in large or small letters.
bool isSameAccount(const std::string& one, const std::string& other) { return client::strlwr(one) == client::strlwr(other); }

// The account as the player knows it: an address, or his name in the social network
std::string ownerOf(const std::string& account)
{
    return ::Shared::isSocial(account) ? Settings::instance().getText(::Shared::userNameKey) : account;
}

void forgetRoles()
{
    if (Global::player)
        forgetRole(Global::player->getName()); // the player may have another name since his login
    for (const Ref<TempPlayer>& role : Global::playersInfo)
        forgetRole(role->name);
}

} // namespace

void forgetRole(const std::string& role)
{
    Settings& settings = Settings::instance();
    for (const char* choice : { "prompt_keys", "islandTips", "build_tip" })
        settings.remove(Global::roleKey(choice, role));
    for (const std::string& lessons :
        { LottoManager::markKey(role), EquipmentManager::markKey(role), OfficerSystemGuideManager::markKey(role) })
        settings.remove(lessons);
    RoleStore::forget(role);
}

AccountHandler::AccountHandler()
    : m_accountBefore(LastLogin::get().account)
    , m_unheardBefore(Settings::instance().getText(unheardBinding))
    , m_playerId(Global::player ? Global::player->getId() : 0)
{
}

bool AccountHandler::mustWait()
{
    if (unheard)
        PromptManager::instance()->addMsgInstance(Global::translate("bind_waits", ownerOf(unheard->m_account)), PromptManager::timeToRead);
    return unheard != nullptr;
}

void AccountHandler::tellUnheard(const std::string& account)
{
    const Binding binding = keptBinding();
    const bool knows = std::exchange(hasJustRead, false) || binding.isSettled(ownRole());
    if (!knows && isSameAccount(account, binding.account))
        PromptDialogLayer::tell(Global::translate("bind_unsure", ownerOf(binding.wanted)));
}

void AccountHandler::tellFormerBinding()
{
    const Binding binding = keptBinding();
    const std::string account = LastLogin::get().account;
    if (isSameAccount(account, binding.wanted)) // he has found his port
        return keepBinding({});
    const std::string role = ownRole();
    if (!isSameAccount(account, binding.account) || binding.isSettled(role))
        return;
    const bool isHis = binding.role == role;
    if (isHis && latest) // the game still waits for the answer, or repeats the binding now
        return;
    const std::string owner = ownerOf(binding.wanted);
    if (isHis) {
        keepBinding({});
        return PromptDialogLayer::tell(Global::translate("bind_undone", owner));
    }
    // The server has bound his role, it seems, and he is in an empty port, whose tutorial leaves no other way out. He is asked after
    // each login, until he finds his port or decides to stay.
    const Callback<Object*> leave = [](Object*) {
        hasJustRead = true;
        LoginRoad::returnLoginScene();
    };
    const Callback<Object*> stay = [role](Object*) { settle(role); };
    PromptDialogLayer::create({}, Global::translate("bind_unsure", owner), { Global::translate("bind_reLogin"), leave }, { {}, stay })
        ->show();
}

void AccountHandler::bind(const std::string& address, const std::string& password)
{
    if (mustWait())
        return;
    m_account = address;
    m_password = password;
    sendBinding();
}

void AccountHandler::bindSocially()
{
    if (mustWait())
        return;
    m_account = ::Shared::lastUser().account;
    sendBinding();
}

void AccountHandler::sendBinding()
{
    m_player = Global::player;
    ++m_tries;
    latest = this;
    keepBinding(std::to_string(m_playerId) + "\n" + m_accountBefore + "\n" + m_account);
    Global::globalListenerList->addListener(this);
    if (::Shared::isSocial(m_account)) {
        LoginTarget target;
        target.account = m_account;
        return bindTo(target, actionBindSocially);
    }
    order(ServerPort::account,
        command(Global::player->getIsUnlockAccount() ? AccountRequest::BindUnlocked : AccountRequest::BindGuest)
            .text(m_account)
            .text(client::md5(m_password))
            .text(Global::OS_UDID)
            .text(LoginHandle::instance().getLoginSid())
            .text("0"),
        actionBind);
}

void AccountHandler::bindRole() { bindTo(LastLogin::get(), actionBindRole); }

// If the answer to a binding got lost, the binding is ordered again after the next login: should the server have done
// it, the login of the guest, which the device still remembers, leads to an empty port. Returns false where the player
// has to be told instead.
bool AccountHandler::repeatBinding()
{
    if (unheard || m_tries >= mostTries)
        return false;
    unheard = this;
    Global::globalListenerList->addListener(this);
    if (m_player != Global::player.get()) // the next login is already done, so its event won't come any more
        change(nullptr, LoginHandle::eventPlayerReplaced);
    else
        mustWait();
    return true;
}

void AccountHandler::change(Object*, int code)
{
    if (code != LoginHandle::eventPlayerReplaced)
        return;
    const bool isHis = Global::player->getId() == m_playerId;
    if (isHis && unheard != this) // the binding still waits for its answer; if none comes in time, action() repeats it
        return;
    Global::globalListenerList->removeListener(this);
    if (unheard == this)
        unheard = nullptr;
    // Otherwise he has bound his role again, has logged in with the new account, or hears from tellFormerBinding.
    if (isHis && isSameAccount(LastLogin::get().account, m_accountBefore))
        sendBinding();
}

// The server wants accounts of a social network without the network's mark and with an empty password.
void AccountHandler::bindTo(const LoginTarget& target, int action)
{
    std::size_t mark = ::Shared::isSocial(target.account) ? std::string_view(::Shared::AUTH_TYPE_FACEBOOK).size() : 0;
    order(ServerPort::account,
        command(AccountRequest::BindRole)
            .text(target.account.substr(mark))
            .text(mark ? std::string() : target.password)
            .text(Global::OS_UDID)
            .text(LoginHandle::instance().getLoginSid())
            .text("0"),
        action);
}

void AccountHandler::giveUpBinding()
{
    if (!mustWait())
        order(ServerPort::player, command(PlayerRequest::LockAccount), actionLock);
}

void AccountHandler::changePassword(const std::string& current, const std::string& wanted)
{
    m_password = wanted;
    order(ServerPort::account, command(AccountRequest::ChangePassword).text(client::md5(current)).text(client::md5(wanted)),
        eventPasswordChanged);
}

void AccountHandler::mailCode(const std::string& address)
{
    order(ServerPort::forgottenPassword, command(ForgottenPasswordRequest::MailCode).text(address).text(Global::OS_UDID), eventCodeMailed);
}

void AccountHandler::setPassword(const std::string& address, const std::string& password, const std::string& code)
{
    m_account = address;
    m_password = password;
    order(ServerPort::forgottenPassword,
        command(ForgottenPasswordRequest::SetPassword).text(address).text(client::md5(password)).text(code), eventPasswordSet);
}

void AccountHandler::clearAccount() { order(ServerPort::player, command(PlayerRequest::GiveUpAccount)); }

void AccountHandler::mailUnlockCode()
{
    order(ServerPort::player, command(PlayerRequest::MailUnlockCode).text(Global::OS_UDID), eventUnlockCodeMailed);
}

void AccountHandler::unlock(const std::string& code)
{
    order(ServerPort::player, command(PlayerRequest::UnlockAccount).text(code), actionUnlock);
}

void AccountHandler::fail(const std::string& text)
{
    PromptDialogLayer::tell(text);
    fire(eventFailed, this);
}

void AccountHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    const bool isBinding = event.actionId() == actionBind || event.actionId() == actionBindSocially;
    if (isBinding)
        Global::globalListenerList->removeListener(this);
    const bool isUnsaved = event.errorMessage() == "connect server error"; // the server couldn't save, but may have bound the role
    if (isBinding && (isUnsaved || isForNewLogin(event.errorMessage()))) {
        const bool hasLeft = LoginHandle::instance().getLoginAccount().empty(); // the login screen has told him by tellUnheard
        if (isUnsaved || !(hasLeft || repeatBinding()))
            fail(Global::translate("bind_unsure", ownerOf(m_account)));
        return;
    }
    if (isBinding)
        keepBinding(m_unheardBefore); // if the server refuses this binding, an earlier one may be the reason
    if (event.actionId() == actionBindSocially)
        return readSocialBinding(answer, event.errorMessage());
    if (!answer)
        return fail(refusalText(event.errorMessage()));
    switch (event.actionId()) {
    case actionBind:
        return readBinding(*answer);
    case actionBindRole:
        if (answer->readByte() != isBound)
            return fail(Global::translate("bindFail"));
        return fire(eventBound, this);
    case actionLock:
    case actionUnlock:
        if (Global::player)
            Global::player->setIsUnlockAccount(event.actionId() == actionUnlock);
        return fire(eventUnlocked, this);
    case eventPasswordChanged:
        LastLogin::setAccount(LastLogin::get().account, m_password);
        return fire(eventPasswordChanged, this);
    case PlayerRequest::GiveUpAccount:
        forgetRoles();
        forgetOwnBinding();
        cancelAllNotice();
        AccountRecords::remove(LastLogin::get().account);
        LastLogin::setAccount(client::Certify::DEFAULT_ID, {});
        return LoginRoad::returnLoginScene("clear_account_success");
    case eventUnlockCodeMailed:
        return fire(eventUnlockCodeMailed, this);
    default:
        const int result = answer->readByte();
        const std::string last = LastLogin::get().account;
        if (event.actionId() == eventPasswordSet && result == Set && isSameAccount(last, m_account))
            LastLogin::setAccount(last, m_password);
        Global::globalListenerList->changeI(this, event.actionId(), result);
    }
}

void AccountHandler::readBinding(client::IoBuffer& answer)
{
    int result = answer.readByte();
    if (result == isFull) {
        std::string accounts;
        for (int i = answer.limitCount(answer.readByte()); i > 0; --i)
            accounts += answer.readUtf() + ",";
        return fail(Global::translate("bindFull", accounts));
    }
    if (result != isBound)
        return fail(Global::translate("bindFail"));
    LastLogin::setAccount(m_account, m_password);
    AccountRecords::put(m_account);
    tellBound();
}

void AccountHandler::forgetOwnBinding()
{
    if (keptBinding().role == std::to_string(m_playerId)) // otherwise the player may still miss the other role's port
        keepBinding({});
}

void AccountHandler::tellBound()
{
    forgetOwnBinding();
    Global::bindType = 0;
    Global::recommendType = 0;
    if (Global::player)
        Global::player->setIsUnlockAccount(false);
    PromptDialogLayer::create(Global::translate("congratulation"), Global::translate("bindSuccess", ownerOf(m_account)))->show();
    fire(eventBound, this);
}

void AccountHandler::readSocialBinding(client::IoBuffer* answer, const std::string& error)
{
    if (!answer || answer->readByte() != isBound) {
        ::Shared::clearAllAuth();
        return fail(answer ? Global::translate("bindFail") : refusalText(error));
    }
    LastLogin::setAccount(m_account, Global::OS_UDID);
    tellBound();
}
