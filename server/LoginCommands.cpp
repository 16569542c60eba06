#include "client/Credential.h"
#include "client/ServerRandom.h"
#include "server/Command.h"

namespace practice {

namespace {

constexpr const char* guestMark = "@uid@";

void giveSeed(Visit& visit)
{
    visit.seed = client::ServerRandom().randomInt();
    visit.reply.writeInt(visit.seed);
}

// A guest is known from the first time on.
Account& accountOf(World& world, const std::string& name, const std::string& secret)
{
    auto account = world.accounts.find(name);
    if (account == world.accounts.end() && name.find(guestMark) != std::string::npos)
        account = world.accounts.emplace(name, Account { secret, ++world.lastPlayerId }).first;
    if (account == world.accounts.end() || account->second.secret != secret)
        throw Refusal("account_or_password_wrong");
    return account->second;
}

void checkCredential(Visit& visit)
{
    std::string credential = client::decodeCredential(visit.request.readUtf(), visit.seed);
    std::size_t colon = credential.rfind(':');
    if (colon == std::string::npos)
        throw Refusal("account_or_password_wrong");
    std::string name = credential.substr(0, colon);
    const Account& account = accountOf(visit.world, name, credential.substr(colon + 1));

    client::IoBuffer& reply = visit.reply;
    reply.writeUtf("");
    reply.writeUtf("");
    reply.writeUtf(std::to_string(client::ServerRandom().randomInt())); // the login's id
    reply.writeInt(account.playerId);
    reply.writeUtf(name);
    reply.writeUtf("");
    reply.writeByte(0); // no roles yet
    reply.writeBoolean(false); // nor one to bind
}

} // namespace

const Commands loginCommands { { 201, giveSeed }, { 202, checkCredential } };

} // namespace practice
