/*
 * Manages accounts and their roles: it adds roles, renames and joins accounts, checks mailed codes
 * and tests new role names. Accounts are keyed by login name, and world.logins refers to them by
 * that same text, so renaming and joining must update both. Within an account, `chosen` leads from
 * a realm to a role id, and `roles` from that id to the player's state. Most checks answer with a
 * return value, while checkNewName throws a Refusal.
 */
#include "server/Accounts.h"

#include "client/ClientHelpers.h"
#include "engine/base/Format.h"
#include "engine/base/Utf8.h"
#include "server/Area.h"
#include "server/Command.h"
#include "server/Sea.h"
#include "server/Strangers.h"

#include <algorithm>
#include <cstdio>
#include <random>

namespace practice {

namespace {

void renameLogins(World& world, const std::string& name, const std::string& newName)
{
    // Several ids can carry the same login name, so the loop doesn't stop at the first match.
    for (auto& [id, loginName] : world.logins)
        if (loginName == name)
            loginName = newName;
}

} // namespace

PlayerState& addRole(World& world, Account& account, std::size_t realm, const std::string& name, PlayerState state)
{
    // On reaching strangerIds the counter jumps to strangerId(realmCount, 0), so that no role gets
    // an id from the strangers' range. The test for equality is enough because the counter goes up
    // by one at a time.
    if (++world.lastRoleId == strangerIds)
        world.lastRoleId = strangerId(realmCount, 0);
    state.id = world.lastRoleId;
    state.name = name;
    if (state.cell == 0)
        state.cell = Sea(world, realm).findHome();
    account.chosen[realm] = state.id;
    state.realm = world.realms.at(realm);
    Role& role = account.roles[state.id] = { realm, std::move(state) };
    // The areas have to begin on the stored state, as the parameter has been moved from. The
    // caller gets a reference to the stored one, too.
    beginAreas(role.state, role.state.clock);
    return role.state;
}

PlayerState* roleOn(Account& account, std::size_t realm)
{
    auto chosen = account.chosen.find(realm);
    // A realm without a chosen role and a chosen id without a role both end in null.
    auto role = chosen == account.chosen.end() ? account.roles.end() : account.roles.find(chosen->second);
    return role == account.roles.end() ? nullptr : &role->second.state;
}

void tellNews(Session& session, PlayerState& player, int now)
{
    constexpr int mailPort = 2003;
    constexpr int newMails = 0;
    // Emptying the set here means that each report is told once. An id whose mail is gone is
    // dropped silently.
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

std::string keptLoginName(const World& world, const std::string& typed)
{
    if (world.accounts.contains(typed) || typed.starts_with(socialMark)) // a network's ids aren't typed
        return typed;
    // An exact match has been preferred above; here case is ignored, so "anna" finds "Anna". A
    // name that matches nothing comes back as typed, so the caller still has to look it up.
    auto found = std::ranges::find(world.accounts, client::strlwr(typed), [](const auto& entry) { return client::strlwr(entry.first); });
    return found == world.accounts.end() ? typed : found->first;
}

bool renameAccount(World& world, const std::string& loginName, const std::string& newName, const std::string& secret)
{
    // A match with the account's own name is allowed, so "anna" can become "Anna".
    if (std::string kept = keptLoginName(world, newName); kept != loginName && world.accounts.contains(kept))
        return false;
    // Extracting the node changes the key without moving the account, so pointers to it, such as a
    // session's, stay valid.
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
    // An account has one chosen role per realm, so two accounts that both play on a realm can't be
    // joined. This is checked before anything moves, and a refusal leaves both as they were.
    for (const auto& [realm, role] : joined->second.chosen)
        if (account->second.chosen.contains(realm))
            return false;
    account->second.roles.merge(joined->second.roles);
    account->second.chosen.merge(joined->second.chosen);
    // The session points to the account that is erased below, so it has to be turned to the
    // remaining one first.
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
    // The padding keeps leading zeros: 42 becomes "000042".
    MailedCode mail { engine::formatText("%06d", static_cast<int>(std::random_device()() % 1000000)) };
    std::printf("A mail to %s: your code is %s.\n", loginName.c_str(), mail.code.c_str());
    std::fflush(stdout);
    // A new code replaces the earlier one for this login name, along with its count of tries.
    world.codes[loginName] = mail;
    return mail.code;
}

int checkCode(World& world, const std::string& loginName, const std::string& code)
{
    auto mail = world.codes.find(loginName);
    if (mail == world.codes.end())
        return 0;
    bool isRight = mail->second.code == code;
    // The result is -1 for the right code, 0 if there is no code or the last try failed, and
    // otherwise the tries left. With 2 left, a wrong code returns 1 and the next wrong one returns
    // 0 and erases the code. A right code is erased as well, so it works once.
    int triesLeft = isRight ? -1 : --mail->second.triesLeft;
    if (triesLeft <= 0)
        world.codes.erase(mail);
    return triesLeft;
}

bool isNameTaken(const World& world, std::size_t realm, const std::string& name, int ownId)
{
    // Case is ignored, and the player's own role is left out, so a player can change just the case
    // of his name.
    auto hasIt = [wanted = client::strlwr(name), ownId](
                     const PlayerState& state) { return state.id != ownId && client::strlwr(state.name) == wanted; };
    for (const auto& [loginName, account] : world.accounts)
        for (const auto& [id, role] : account.roles)
            if (role.realm == realm && role.state.isCreated && hasIt(role.state))
                return true;
    return std::ranges::any_of(world.strangers[realm], [&](const auto& entry) { return hasIt(entry.second.state); });
}

void checkNewName(const World& world, std::size_t realm, const std::string& name, const PlayerState* player)
{
    constexpr int longest = 15; // as the form for a new name
    if (name.empty())
        throw Refusal("name cannot empty");
    if (engine::utf8::count(name) > longest)
        throw Refusal("name_too_long");
    // isNameTaken skips the player's own role and would let the same name pass, so this needs its
    // own test. A role that isn't created yet may keep its name.
    if (player && player->isCreated && player->name == name)
        throw Refusal("name_unchanged");
    if (isNameTaken(world, realm, name, player ? player->id : 0))
        throw Refusal("role_name_taken");
}

} // namespace practice
