#include "client/Credential.h"
#include "client/ServerRandom.h"
#include "server/Command.h"

#include <random>

namespace practice {

namespace {

constexpr const char* guestMark = "@uid@";
constexpr int collisionPort = 701;

void giveSeed(Visit& visit)
{
    visit.session->seed = static_cast<int>(std::random_device()());
    visit.reply.writeInt(*visit.session->seed);
}

// The login is "account|device". A guest has no account but the device, and is known from the first time on.
Account& accountOf(World& world, std::string login, const std::string& secret)
{
    bool isGuest = login.find(guestMark) != std::string::npos;
    if (!isGuest)
        login.resize(std::min(login.find('|'), login.size()));
    auto account = world.accounts.find(login);
    if (account == world.accounts.end() && isGuest) {
        int id = ++world.lastPlayerId;
        account = world.accounts.emplace(login, Account { "guest" + std::to_string(id), secret, id, {} }).first;
    }
    if (account == world.accounts.end() || account->second.secret != secret)
        throw Refusal("account_or_password_wrong");
    return account->second;
}

// An account is played in one place: whoever plays it elsewhere is told.
void enter(Account& account, const std::shared_ptr<Session>& session)
{
    if (session->account)
        session->account->session.reset();
    if (auto other = account.session.lock()) {
        client::IoBuffer texts;
        texts.writeUtf(account.name);
        texts.writeUtf(session->address);
        other->push(collisionPort, texts);
        other->account = nullptr;
    }
    account.session = session;
    session->account = &account;
}

void checkCredential(Visit& visit)
{
    std::optional<int> seed = std::exchange(visit.session->seed, {}); // good for one attempt
    std::string credential = client::decodeCredential(visit.request.readUtf(), seed.value_or(0));
    std::size_t colon = credential.rfind(':');
    if (!seed || colon == std::string::npos)
        throw Refusal("account_or_password_wrong");
    Account& account = accountOf(visit.world, credential.substr(0, colon), credential.substr(colon + 1));
    enter(account, visit.session);

    client::IoBuffer& reply = visit.reply;
    reply.writeUtf("");
    reply.writeUtf("");
    reply.writeUtf(std::to_string(client::ServerRandom().randomInt())); // the login's id
    reply.writeInt(account.playerId);
    reply.writeUtf(account.name);
    reply.writeUtf("");
    reply.writeByte(0); // no roles yet
    reply.writeBoolean(false); // nor one to bind
}

} // namespace

const Commands loginCommands { { { 201 }, giveSeed }, { { 202 }, checkCredential } };

} // namespace practice
