#include "client/ClientHelpers.h"
#include "client/Credential.h"
#include "common/ClientPort.h"
#include "server/Area.h"
#include "server/LocalTime.h"
#include "server/Strangers.h"
#include "server/equipment/ArmouryState.h"
#include "server/friends/FriendsState.h"
#include "server/login/Accounts.h"
#include "server/lottery/LotteryState.h"
#include "server/mail/MailboxState.h"
#include "server/masters/GameMasters.h"
#include "server/sea/Neighbours.h"
#include "server/tasks/Deeds.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include <algorithm>
#include <random>

namespace practice {

namespace {

constexpr int playerSid = 1; // the sid of the template for all players

void giveSeed(CommandRequest& request)
{
    request.session->seed = static_cast<int>(std::random_device()());
    request.reply.writeInt(*request.session->seed);
}

struct Credential {
    std::string loginName;
    std::string device;
    std::string secret;
};

// Reads "account|device:secret". A guest's login name keeps the device, which tells him from other guests.
Credential readCredential(CommandRequest& request)
{
    std::optional<int> seed = std::exchange(request.session->seed, {}); // each seed is good for one login attempt
    std::string text = client::decodeCredential(request.body.readUtf(), seed.value_or(0));
    std::size_t colon = text.rfind(':');
    if (!seed || colon == std::string::npos)
        throw Refusal("account_or_password_wrong");
    Credential credential { text.substr(0, colon), {}, text.substr(colon + 1) };
    if (std::size_t bar = credential.loginName.rfind('|'); bar != std::string::npos) {
        credential.device = credential.loginName.substr(bar + 1);
        if (!isGuest(credential.loginName))
            credential.loginName = keptLoginName(request.world, credential.loginName.substr(0, bar));
    }
    for (const std::string* part : { &credential.loginName, &credential.device, &credential.secret })
        if (part->size() > longestCredential)
            throw Refusal("account_or_password_wrong");
    return credential;
}

// Guests and players of a social network get an account at their first login.
Account& accountOf(World& world, const Credential& credential)
{
    if (credential.loginName == knownStrangers)
        throw Refusal("account_or_password_wrong");
    bool isSocial = credential.loginName.starts_with(socialMark);
    auto account = world.accounts.find(credential.loginName);
    if (account == world.accounts.end() && (isSocial || isGuest(credential.loginName))) {
        checkNewGuest(world, now());
        account = world.accounts.emplace(credential.loginName, Account()).first;
        account->second.name = isSocial ? credential.loginName : "guest" + std::to_string(world.lastRoleId + 1);
        account->second.secret = credential.secret;
    }
    // A social network has checked its player already. His secret is only the id of the device.
    if (account == world.accounts.end() || (!isSocial && account->second.secret != credential.secret))
        throw Refusal("account_or_password_wrong");
    return account->second;
}

void writeRoles(const Account& account, std::size_t realm, client::IoBuffer& reply)
{
    reply.writeByte(
        static_cast<int>(std::ranges::count_if(account.roles, [realm](const auto& entry) { return entry.second.realm == realm; })));
    for (const auto& [id, role] : account.roles) {
        if (role.realm != realm)
            continue;
        reply.writeInt(id);
        reply.writeShort(playerSid);
        reply.writeShort(role.state.level);
        reply.writeUtf(role.state.name);
        reply.writeShort(role.state.headSid);
        reply.writeShort(role.state.frameSid);
    }
}

// Writes the player whom the device's guest has here. Somebody without a player on this game server may take him over.
void writeRoleToBind(const PlayerState* role, client::IoBuffer& reply)
{
    reply.writeBoolean(role != nullptr);
    if (!role)
        return;
    reply.writeInt(role->id);
    reply.writeShort(playerSid);
    reply.writeShort(role->level);
    reply.writeUtf(role->name);
}

void checkCredential(CommandRequest& request)
{
    Credential credential = readCredential(request);
    Account& account = accountOf(request.world, credential);
    std::size_t realm = request.session->realm;
    PlayerState* role = roleOn(account, realm);
    if (request.world.bannedDevices.contains(credential.device) || (role && role->part<SentenceState>().isBanned))
        throw Refusal("login_banned");
    account.device = credential.device;
    if (!role && isGuest(credential.loginName)) {
        role = &addNewcomer(request.world, account, realm, account.name);
        role->taskMark = role->part<ArmouryState>().mark = role->part<LotteryState>().mark
            = request.world.isTeaching ? 0 : PlayerState::tutorialEnd;
    }
    auto guest = request.world.accounts.find(guestOf(credential.device));
    PlayerState* roleToBind = role || guest == request.world.accounts.end() ? nullptr : roleOn(guest->second, realm);
    enter(account, request.session);
    const std::string& login = request.session->login = to_string(boost::uuids::random_generator()());
    request.session->device = credential.device;
    addLogin(account, { login, credential.device });

    client::IoBuffer& reply = request.reply;
    reply.writeUtf("");
    reply.writeUtf("");
    reply.writeUtf(login);
    reply.writeInt(role ? role->id : 0);
    reply.writeUtf(account.name);
    reply.writeUtf("");
    writeRoles(account, realm, reply);
    writeRoleToBind(roleToBind && roleToBind->isCreated ? roleToBind : nullptr, reply);
}

// Renews a login by its id, without a password, also on a new connection. A device that renews it by itself doesn't
// take the account from the device that plays it now.
void logIn(CommandRequest& request)
{
    const std::string id = request.body.readUtf();
    for (auto& [loginName, account] : request.world.accounts) {
        auto login = std::ranges::find(account.logins, id, &Login::id);
        if (login == account.logins.end())
            continue;
        if (auto other = account.session.lock(); other && other->device != login->device)
            throw Refusal("login_in_use");
        enter(account, request.session);
        request.session->login = id;
        account.device = request.session->device = login->device;
        return;
    }
    throw Refusal("login_expired");
}

void tellPlayer(CommandRequest& request)
{
    checkTasks(request.player()); // after an update, a task can ask for less than before
    dropOldMails(request.player(), client::currentTimeSeconds());
    request.player().news.reports.clear(); // the game asks for its mail itself after a login
    request.player().news.day = false;
    const PlayerState& player = request.player();
    int now = client::currentTimeSeconds();
    client::IoBuffer& reply = request.reply;
    reply.writeInt(now);
    player.write(reply, now);
    writeAllFriends(player, reply);
    reply.writeInt(player.cell);
    reply.writeInt(toLocalTime(now));
    for (int i = 0; i < 2; ++i) { // here the game reads a reason to bind the account, and a recommendation: there are none
        reply.writeByte(0);
        reply.writeUtf("");
    }
    reply.writeUtf("");
    constexpr int giftCodes = 1, dailyLottery = 3, unlocking = 5;
    for (int i = 0; i < 7; ++i) // tells the game for each optional feature whether it is on
        reply.writeBoolean(i == giftCodes || i == dailyLottery || i == unlocking);
    reply.writeBoolean(request.account().isUnlocked);
    reply.writeShort(0);
    if (const Verification& verification = request.account().verification; verification.answers)
        request.session->pushLater(ClientPort::verification, verificationDemand(verification));
}

void tellVersion(CommandRequest& request)
{
    request.reply.writeFloat(request.world.wantedVersion);
    request.reply.writeUtf(request.world.clientAddress);
}

void noteDevice(CommandRequest&) { }

} // namespace

extern const Area loginArea {
    .name = "login",
    .commands = {
        { { ServerPort::seed }, giveSeed },
        { { ServerPort::credential }, checkCredential },
        { { ServerPort::login }, logIn },
        { { ServerPort::load }, tellPlayer },
        { { ServerPort::player, PlayerRequest::ReportDevice }, noteDevice },
        { { ServerPort::player, PlayerRequest::GetVersion }, tellVersion },
    },
};

} // namespace practice
