/*
 * Keeps the world's accounts: it adds players to them, ties them to connections, renames, joins
 * and deletes them, and checks mailed codes and new names. An account knows its connection by a
 * weak pointer, while the session holds a plain pointer back, so enter(), logOut() and
 * giveUpAccount() have to change both ends. Renaming moves the account's map node and joining
 * moves those of the players, so references to players stay valid. A code made by mailCode() is
 * tested by checkCode(), directly or through setPassword(), and works once.
 */
#include "server/login/Accounts.h"

#include "client/ClientHelpers.h"
#include "common/AccountRules.h"
#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "engine/base/Format.h"
#include "engine/base/Utf8.h"
#include "kit/Folded.h"
#include "kit/OneLine.h"
#include "kit/timeKit.h"
#include "server/Area.h"
#include "server/Command.h"
#include "server/Strangers.h"
#include "server/activities/Week.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Sea.h"
#include "server/sea/Voyages.h"
#include "server/shop/PaymentState.h"

#include <algorithm>
#include <cstdio>
#include <random>

namespace practice {

namespace {

// Whether the server could give this name to a new guest: "guest" and a number.
bool isGuestsName(std::string_view folded)
{
    constexpr std::string_view beginning = "guest";
    // "guest12" is such a name, while "guest" and "guest12a" are not.
    return folded.starts_with(beginning) && folded.size() > beginning.size()
        && folded.find_first_not_of("0123456789", beginning.size()) == std::string_view::npos;
}

} // namespace

PlayerState& addRole(World& world, Account& account, std::size_t realm, const std::string& name, PlayerState state)
{
    // When the counter reaches the strangers' ids, it jumps to the id with which a realm after the
    // last one would begin, so that no player gets a stranger's id.
    if (++world.lastRoleId == strangerIds)
        world.lastRoleId = strangerId(realmCount, 0);
    state.id = world.lastRoleId;
    state.name = name;
    if (state.cell == 0)
        state.cell = Sea(world, realm).findHome();
    // The newest player becomes the one whom roleOn() returns for this game server.
    account.chosen[realm] = state.id;
    state.realm = world.realms.at(realm);
    Role& role = account.roles[world.lastRoleId] = { realm, std::move(state) };
    // The areas must begin on the stored state, since the parameter has been moved from.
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
    // Emptied before sending, so that each report goes out once. An id whose mail is gone by now
    // is dropped without a push.
    std::set<int> reports = std::exchange(player.news.reports, {});
    for (const MailState& mail : mailsOf(player))
        if (reports.contains(mail.id)) {
            client::IoBuffer push;
            push.writeByte(MailPush::NewMails);
            push.writeByte(1);
            mail.writeHead(push);
            session.push(ClientPort::mail, push);
        }
    for (const Push& news : player.takeNews(now))
        session.push(news.clientPort, news.payload);
}

void enter(Account& account, const std::shared_ptr<Session>& session)
{
    constexpr int collisionPort = 701;
    // The connection lets go of its former account first. If that is the same account, lock()
    // below finds nothing, so a connection that logs in again isn't told of a collision with
    // itself.
    if (session->account)
        session->account->session.reset();
    if (auto other = account.session.lock()) {
        client::IoBuffer texts;
        texts.writeUtf(account.name);
        texts.writeUtf(session->address);
        other->push(collisionPort, texts);
        // Otherwise two connections would hold the account, and giveUpAccount() would clear only
        // the pointer of the newer one.
        other->account = nullptr;
    }
    account.session = session;
    session->account = &account;
}

std::string keptLoginName(const World& world, const std::string& typed)
{
    if (world.accounts.contains(typed) || typed.starts_with(socialMark)) // nobody types the id of a social network, so it is kept as it is
        return typed;
    // The exact name has been tried above, so this search through the accounts is for other
    // spellings: "ANNA" finds an account kept as "Anna".
    auto found = std::ranges::find(world.accounts, client::strlwr(typed), [](const auto& entry) { return client::strlwr(entry.first); });
    return found == world.accounts.end() ? typed : found->first;
}

bool renameAccount(World& world, std::string loginName, const std::string& newName, const std::string& secret)
{
    if (std::max(newName.size(), secret.size()) > longestCredential || client::strlwr(newName) == gameMasterLogin)
        return false;
    // An account may go from "anna" to "Anna", as the kept name is then its own. Past this check
    // the new name is free, so the insert below can't fail and lose the account.
    if (std::string kept = keptLoginName(world, newName); kept != loginName && world.accounts.contains(kept))
        return false;
    // A key can be changed only outside the map. The node keeps its place in memory, so the
    // session's pointer to the account stays valid.
    auto node = world.accounts.extract(loginName);
    if (!node)
        return false;
    node.key() = newName;
    node.mapped().name = newName;
    node.mapped().secret = secret;
    node.mapped().mail.code.clear(); // the waiting code was mailed to the old address
    world.accounts.insert(std::move(node));
    return true;
}

bool joinAccounts(World& world, const std::string& loginName, const std::string& other)
{
    auto account = world.accounts.find(loginName);
    auto joined = world.accounts.find(other);
    if (account == world.accounts.end() || joined == world.accounts.end() || account == joined)
        return false;
    // Checked before anything moves, so a refusal leaves both accounts untouched. It also lets
    // merge() take over all of chosen, since merge() leaves behind entries whose key exists
    // already.
    for (const auto& [realm, role] : joined->second.chosen)
        if (account->second.chosen.contains(realm))
            return false;
    account->second.roles.merge(joined->second.roles);
    account->second.chosen.merge(joined->second.chosen);
    // The connection has to move over before the other account is erased, or its pointer would
    // lead to a deleted account.
    if (auto session = joined->second.session.lock())
        enter(account->second, session);
    for (const Login& login : joined->second.logins)
        addLogin(account->second, login);
    world.accounts.erase(joined);
    return true;
}

void giveUpAccount(World& world, const std::string& loginName, int now)
{
    auto node = world.accounts.find(loginName);
    Account& account = node->second;
    for (auto& [id, role] : account.roles) {
        RealmState& realm = *world.realms[role.realm];
        // The areas hear of it while the player's state still exists.
        for (const Area* area : areas)
            if (area->gone)
                area->gone(realm, role.state, now);
        Voyages(world, role.realm).leave(role.state, now);
    }
    // The connection stays open, but plays no account any more.
    if (auto session = account.session.lock())
        session->account = nullptr;
    world.accounts.erase(node);
}

void addLogin(Account& account, const Login& login)
{
    constexpr std::size_t most = 10; // logins that are kept for each account: without a limit, they would fill the memory
    account.logins.push_back(login);
    // The oldest login stands first, so the 11th one pushes out the first.
    if (account.logins.size() > most)
        account.logins.erase(account.logins.begin());
}

void endLogins(Account& account, const std::string& spared)
{
    std::erase_if(account.logins, [&spared](const Login& login) { return login.id != spared; });
}

void logOut(World& world, const std::string& loginName, const Session* asker)
{
    Account& account = world.accounts.at(loginName);
    account.logins.clear();
    // Both ends are cut for the asker too: his connection stays open, but he has to log in again.
    auto session = account.session.lock();
    account.session.reset();
    if (!session)
        return;
    session->account = nullptr;
    if (session.get() != asker)
        session->end();
}

void checkNewGuest(World& world, int now)
{
    constexpr std::size_t mostAMinute = 20;
    // The time can be later than now, since tests turn the clock back.
    std::erase_if(world.newGuests, [now](int at) { return std::abs(now - at) >= secondsAMinute; });
    // With 20 guests noted, the 21st is refused. He isn't noted himself, so repeated attempts
    // don't lengthen the wait. The limit counts for the whole world, not for one device.
    if (world.newGuests.size() >= mostAMinute)
        throw Refusal("too_many_guests");
    world.newGuests.push_back(now);
}

void giveUpLostGuests(World& world, int now)
{
    constexpr int longestAbsence = 10 * secondsAMinute, longestOfTaught = 30 * secondsADay;
    auto isNobody = [](const std::pair<const int, Role>& role) {
        const PlayerState& player = role.second.state;
        return !player.isCreated && player.part<PaymentState>().creditedOrders.empty();
    };
    auto isTaught = [](const auto& role) { return role.second.state.taskMark != 0; };
    std::vector<std::string> lost;
    for (auto& [loginName, account] : world.accounts) {
        // all_of() is also true for an account without any players, which therefore goes after the
        // shorter time.
        if (hasPassword(loginName) || !std::ranges::all_of(account.roles, isNobody))
            continue;
        // The absence counts from the last call that found a connection, or from the first call if
        // seenAt is still 0.
        if (account.seenAt == 0 || !account.session.expired())
            account.seenAt = now;
        // After 11 minutes away, a guest whose players all have taskMark 0 is lost, while one with
        // another mark stays until 30 days are over.
        if (now - account.seenAt >= (std::ranges::any_of(account.roles, isTaught) ? longestOfTaught : longestAbsence))
            lost.push_back(loginName);
    }
    // Erasing an account inside the loop above would invalidate the loop's iterator, so the names
    // are collected first.
    for (const std::string& loginName : lost)
        giveUpAccount(world, loginName, now);
}

void writeVerification(const Verification& verification, client::IoBuffer& buffer)
{
    constexpr int most = 5;
    // The game gets at least 1 here, also after noteVerification() has set answers to 0.
    buffer.writeInt(std::max(verification.answers, 1));
    buffer.writeInt(verification.seconds);
    buffer.writeInt(most);
}

client::IoBuffer verificationDemand(const Verification& verification)
{
    client::IoBuffer push;
    push.writeByte(VerificationPush::Demand);
    writeVerification(verification, push);
    return push;
}

// Bindings to an address ask this too, so a player can't choose a name that would pass for a guest
// or a social network.
bool hasPassword(const std::string& loginName) { return !isGuest(loginName) && !loginName.starts_with('@'); }

// Codes are limited. Otherwise somebody who knows the address, or has the device, could try one code after the other.
bool mailCode(Account& account, const std::string& address)
{
    constexpr int mostADay = 10, tries = 5;
    MailedCode& mail = account.mail;
    const int now = client::currentTimeSeconds();
    if (std::exchange(mail.day, dayOf(now)) != dayOf(now))
        mail.sentToday = 0;
    // This comes before the daily limit, so a request repeated right after the tenth code still
    // succeeds. The day's first code never waits, since sentToday is 0 then.
    if (mail.sentToday > 0 && now - mail.sentAt < AccountRules::secondsBetweenCodes)
        return true;
    if (mail.sentToday >= mostADay)
        return false;
    mail.sentAt = now;
    ++mail.sentToday;
    // Zeros fill the code up to six digits: 42 becomes "000042".
    mail.code = engine::formatText("%06d", static_cast<int>(std::random_device()() % 1000000));
    mail.triesLeft = tries;
    std::printf("A mail to %s: your code is %s.\n", onOneLine(address).c_str(), mail.code.c_str());
    // Output that goes to a file or pipe is buffered, so without this the code could show up late.
    std::fflush(stdout);
    return true;
}

int checkCode(Account& account, const std::string& code)
{
    MailedCode& mail = account.mail;
    // Without this check, an empty input would match where no code is waiting.
    if (mail.code.empty())
        return 0;
    const bool isRight = mail.code == code;
    // Five wrong codes return 4, 3, 2, 1 and 0. Both -1 and 0 clear the code, so it can't be used
    // again.
    const int triesLeft = isRight ? -1 : --mail.triesLeft;
    if (triesLeft <= 0)
        mail.code.clear();
    return triesLeft;
}

// Accepts the same code and password a second time, since a game that hasn't got the answer asks again.
int setPassword(Account& account, const std::string& secret, const std::string& code)
{
    const std::string order = code + ":" + secret;
    // checkCode() cleared the code at the first success, so only lastOrder can tell a repeat. The
    // secret has to match as well: once the password has changed again, the old order no longer
    // counts.
    if (account.mail.lastOrder == order && account.secret == secret)
        return -1;
    const int triesLeft = checkCode(account, code);
    if (triesLeft < 0) {
        account.secret = secret;
        account.mail.lastOrder = order;
    }
    return triesLeft;
}

bool isNameTaken(const World& world, std::size_t realm, const std::string& name, int ownId)
{
    auto hasIt = [wanted = folded(name), ownId](const PlayerState& state) { return state.id != ownId && folded(state.name) == wanted; };
    // Players who haven't chosen a name yet don't block one, while strangers do without that
    // condition.
    for (const auto& [loginName, account] : world.accounts)
        for (const auto& [id, role] : account.roles)
            if (role.realm == realm && role.state.isCreated && hasIt(role.state))
                return true;
    return std::ranges::any_of(world.strangers[realm], [&](const auto& entry) { return hasIt(entry.second.state); });
}

void checkReadable(const std::string& name)
{
    // These signs turn round the sentence in which the name stands, or have a meaning in the game's own texts.
    constexpr const char* signs[] { "\u202A", "\u202B", "\u202C", "\u202D", "\u202E", "\u2066", "\u2067", "\u2068", "\u2069", "http:", "#n",
        "(s)", "[@#$]" };
    auto isInName = [&name](const char* sign) { return name.find(sign) != std::string::npos; };
    // A name that onOneLine() would alter is refused rather than repaired.
    if (onOneLine(name) != name || folded(name).empty() || std::ranges::any_of(signs, isInName))
        throw Refusal("name_unreadable");
}

void checkNewName(const World& world, std::size_t realm, const std::string& name, const PlayerState* player)
{
    constexpr std::size_t bytesALetter = 4; // the most bytes that one letter can have
    // Names in the server's own mails, and that of the game master
    constexpr const char* ownNames[] { "headquarters", "all members", "harbour watch" };
    if (name.empty())
        throw Refusal("name cannot empty");
    // The byte limit costs no valid name anything, as a letter in UTF-8 has at most 4 bytes.
    if (engine::utf8::count(name) > static_cast<int>(lettersOfName) || name.size() > lettersOfName * bytesALetter)
        throw Refusal("name_too_long");
    checkReadable(name);
    // Only the very same name is refused here. A change from "Anna" to "ANNA" gets through,
    // because isNameTaken() leaves out the player's own id.
    if (player && player->isCreated && player->name == name)
        throw Refusal("name_unchanged");
    const std::string seen = folded(name);
    if (isGuestsName(seen))
        throw Refusal("name_for_guests");
    // The names are compared with the folded one, so ownNames has to be written in folded form.
    if (std::ranges::count(ownNames, seen) > 0 || isNameTaken(world, realm, name, player ? player->id : 0))
        throw Refusal("role_name_taken");
}

} // namespace practice
