#include "server/Accounts.h"

#include "engine/base/Format.h"
#include "server/Area.h"
#include "server/Sea.h"
#include "server/Strangers.h"

#include <algorithm>
#include <cstdio>
#include <random>

namespace practice {

namespace {

void renameLogins(World& world, const std::string& name, const std::string& newName)
{
    for (auto& [id, loginName] : world.logins)
        if (loginName == name)
            loginName = newName;
}

} // namespace

PlayerState& addRole(World& world, Account& account, std::size_t realm, const std::string& name, PlayerState state)
{
    if (++world.lastRoleId == strangerIds)
        world.lastRoleId = strangerId(realmCount, 0);
    state.id = world.lastRoleId;
    state.name = name;
    if (state.cell == 0)
        state.cell = Sea(world, realm).findHome();
    account.chosen[realm] = state.id;
    state.realm = world.realms.at(realm);
    Role& role = account.roles[state.id] = { realm, std::move(state) };
    beginAreas(role.state, role.state.clock);
    return role.state;
}

PlayerState* roleOn(Account& account, std::size_t realm)
{
    auto chosen = account.chosen.find(realm);
    auto role = chosen == account.chosen.end() ? account.roles.end() : account.roles.find(chosen->second);
    return role == account.roles.end() ? nullptr : &role->second.state;
}

void tellNews(Session& session, PlayerState& player, int now)
{
    constexpr int mailPort = 2003;
    constexpr int newMails = 0;
    std::set<int> reports = std::exchange(player.news.reports, {});
    for (const MailState& mail : player.mails)
        if (reports.contains(mail.id)) {
            client::IoBuffer push;
            push.writeByte(newMails);
            push.writeByte(1);
            mail.writeHead(push);
            session.push(mailPort, push);
        }
    for (const Push& news : player.takeNews(now))
        session.push(news.clientPort, news.payload);
}

bool renameAccount(World& world, const std::string& loginName, const std::string& newName, const std::string& secret)
{
    if (newName != loginName && world.accounts.contains(newName))
        return false;
    auto node = world.accounts.extract(loginName);
    if (!node)
        return false;
    node.key() = newName;
    node.mapped().name = newName;
    node.mapped().secret = secret;
    world.accounts.insert(std::move(node));
    renameLogins(world, loginName, newName);
    return true;
}

bool joinAccounts(World& world, const std::string& loginName, const std::string& other)
{
    auto account = world.accounts.find(loginName);
    auto joined = world.accounts.find(other);
    if (account == world.accounts.end() || joined == world.accounts.end() || account == joined)
        return false;
    for (const auto& [realm, role] : joined->second.chosen)
        if (account->second.chosen.contains(realm))
            return false;
    account->second.roles.merge(joined->second.roles);
    account->second.chosen.merge(joined->second.chosen);
    if (auto session = joined->second.session.lock()) {
        session->account = &account->second;
        account->second.session = session;
    }
    renameLogins(world, other, loginName);
    world.accounts.erase(joined);
    return true;
}

void writeVerification(const Verification& verification, client::IoBuffer& buffer)
{
    constexpr int most = 5;
    buffer.writeInt(std::max(verification.answers, 1));
    buffer.writeInt(verification.seconds);
    buffer.writeInt(most);
}

client::IoBuffer verificationDemand(const Verification& verification)
{
    constexpr int typeDemand = 63;
    client::IoBuffer push;
    push.writeByte(typeDemand);
    writeVerification(verification, push);
    return push;
}

std::string mailCode(World& world, const std::string& loginName)
{
    MailedCode mail { engine::formatText("%06d", static_cast<int>(std::random_device()() % 1000000)) };
    std::printf("A mail to %s: your code is %s.\n", loginName.c_str(), mail.code.c_str());
    std::fflush(stdout);
    world.codes[loginName] = mail;
    return mail.code;
}

int checkCode(World& world, const std::string& loginName, const std::string& code)
{
    auto mail = world.codes.find(loginName);
    if (mail == world.codes.end())
        return 0;
    bool isRight = mail->second.code == code;
    int triesLeft = isRight ? -1 : --mail->second.triesLeft;
    if (triesLeft <= 0)
        world.codes.erase(mail);
    return triesLeft;
}

bool isNameTaken(const World& world, std::size_t realm, const std::string& name)
{
    for (const auto& [loginName, account] : world.accounts)
        for (const auto& [id, role] : account.roles)
            if (role.realm == realm && role.state.isCreated && role.state.name == name)
                return true;
    return std::ranges::any_of(world.strangers[realm], [&name](const auto& entry) { return entry.second.state.name == name; });
}

} // namespace practice
