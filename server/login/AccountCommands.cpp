/*
 * Handles the game's orders that change who can log in to an account: binding it to a login name,
 * changing or resetting the password, unlocking it, and noting a verification. The handlers read
 * their strings from the request in a fixed order, change the account with the functions of
 * Accounts.h, and throw a Refusal where an order is turned down. An order can come twice because
 * its answer got lost, so several handlers recognise finished work and report success again. An
 * account that is no guest gets a new address in three steps: mailUnlockCode(), unlock(), then
 * bindAnew().
 */
#include "client/ClientHelpers.h"
#include "server/Area.h"
#include "server/login/Accounts.h"
#include "server/net/Signature.h"

namespace practice {

namespace {

// A 0 says "refused" after a binding but "tomorrow" after a request for a code, so the two groups
// of answers must not be mixed.
constexpr int bound = 8;
constexpr int refused = 0;
constexpr int mailSent = -1;
constexpr int tomorrow = 0;
constexpr int unknownAccount = 1;

// Whether the player's account has this login name and secret already. It has where the game repeats an order whose
// answer got lost.
bool plays(const CommandRequest& request, const std::string& loginName, const std::string& secret)
{
    return request.loginName() == loginName && request.account().secret == secret;
}

void tellBound(CommandRequest& request, bool isBound)
{
    // A refused binding has changed nothing, so there is nothing to save.
    request.waitsForSave = isBound;
    request.reply.writeByte(isBound ? bound : refused);
}

// Binds the player's account to an address and a password. Guests may do so, and players whose account was unlocked.
void bindAddress(CommandRequest& request, bool mayBind)
{
    std::string address = request.body.readUtf();
    std::string secret = request.body.readUtf();
    // A repeated order has to be recognised first: after a binding that worked, the player is no
    // guest any more, or is locked again, so mayBind is false.
    const bool isBound = plays(request, keptLoginName(request.world, address), secret)
        || (mayBind && hasPassword(address) && renameAccount(request.world, request.loginName(), address, secret));
    if (isBound) {
        // One unlocking is good for one binding. The logins made with the old credentials end,
        // except the one of this connection.
        request.account().isUnlocked = false;
        endLogins(request.account(), request.session->login);
    }
    tellBound(request, isBound);
}

void bindGuest(CommandRequest& request) { bindAddress(request, isGuest(request.loginName())); }
void bindAnew(CommandRequest& request) { bindAddress(request, request.account().isUnlocked); }

// Binds the device's guest to a social network or a password. If these have an account already, it gets the guest's players.
void bindRole(CommandRequest& request)
{
    std::string name = request.body.readUtf();
    std::string password = request.body.readUtf();
    std::string device = request.body.readUtf();
    // An empty password means a social network: the name gets its mark, and the device takes the
    // password's place in the secret.
    std::string loginName = password.empty() ? socialMark + name : keptLoginName(request.world, name);
    std::string secret = client::md5(password.empty() ? device : password);
    auto account = request.world.accounts.find(loginName);
    bool isBound = false;
    // An unknown name goes to the guest by renaming him, and a known one needs the same secret.
    // The last condition accepts a repeated order: the guest is gone since the first one, so
    // joinAccounts() fails, but the player plays the account already. While the guest still
    // exists, the failure stands, for example where both have a player on one game server.
    if (account == request.world.accounts.end())
        isBound = isGuest(request.loginName()) && (password.empty() || hasPassword(loginName))
            && renameAccount(request.world, request.loginName(), loginName, secret);
    else if (account->second.secret == secret)
        isBound = joinAccounts(request.world, loginName, guestOf(device))
            || (plays(request, loginName, secret) && !request.world.accounts.contains(guestOf(device)));
    tellBound(request, isBound);
}

void changePassword(CommandRequest& request)
{
    const std::string current = request.body.readUtf();
    const std::string wanted = request.body.readUtf();
    std::string& secret = request.account().secret;
    const bool isHis = secret == current || secret == wanted; // the wanted password is already set where an earlier answer was lost
    // Checked before any change, so a refused order leaves the password and the logins as they
    // were.
    if (!isHis || wanted.size() > longestCredential)
        throw Refusal("account_or_password_wrong");
    secret = wanted;
    endLogins(request.account(), request.session->login);
    request.waitsForSave = true;
}

void mailForgottenPassword(CommandRequest& request)
{
    std::string address = keptLoginName(request.world, request.body.readUtf());
    auto account = request.world.accounts.find(address);
    if (account == request.world.accounts.end() || !hasPassword(address))
        return request.reply.writeByte(unknownAccount);
    // mailCode() also returns true while the last code is too fresh for a new one, so mailSent can
    // mean that the earlier code still counts.
    request.reply.writeByte(mailCode(account->second, address) ? mailSent : tomorrow);
}

void setForgottenPassword(CommandRequest& request)
{
    std::string address = keptLoginName(request.world, request.body.readUtf());
    std::string secret = request.body.readUtf();
    const std::string code = request.body.readUtf();
    // Checked before the code is tried, so that too long a password neither uses up the code nor
    // costs a try.
    if (secret.size() > longestCredential)
        throw Refusal("account_or_password_wrong");
    auto account = request.world.accounts.find(address);
    int triesLeft = 0;
    if (account != request.world.accounts.end()) {
        // This has to be a copy, since setPassword() overwrites lastOrder when it sets a password.
        const std::string before = account->second.mail.lastOrder;
        triesLeft = setPassword(account->second, secret, code);
        if (account->second.mail.lastOrder != before) // a repeated order throws nobody out who has logged in with the new password
            logOut(request.world, address, request.session.get());
    }
    request.waitsForSave = triesLeft < 0;
    request.reply.writeByte(triesLeft);
}

// Notes whether the player has passed the verification. If he has failed, the game asks him again.
void noteVerification(CommandRequest& request)
{
    bool hasPassed = request.body.readBoolean();
    std::string signature = request.body.readUtf();
    // The signature covers the player's id followed by the result: for player 42, "421" if he has
    // passed and "420" if not.
    if (!isSigned(std::to_string(request.player().id) + (hasPassed ? "1" : "0"), signature))
        throw Refusal("connect server error");
    Verification& verification = request.account().verification;
    // With answers at 0, tellPlayer() no longer sends the demand after a login.
    if (hasPassed)
        verification.answers = 0;
    writeVerification(verification, request.reply);
}

void noteShare(CommandRequest&) { }

void allowUnlocking(CommandRequest& request) { request.reply.writeInt(0); }

void mailUnlockCode(CommandRequest& request)
{
    // The code is kept in the same place as one for a forgotten password, so both count towards
    // the day's limit, and a newer code replaces the older one.
    if (!mailCode(request.account(), request.loginName()))
        throw Refusal("retrieve_next_day");
}

void unlock(CommandRequest& request)
{
    Account& account = request.account();
    const std::string code = request.body.readUtf();
    // An account that is unlocked already counts as a right answer, because checkCode() cleared
    // the code the first time. Otherwise 1 or more allows another try, and 0 means that a new code
    // is needed.
    if (const int triesLeft = account.isUnlocked ? -1 : checkCode(account, code); triesLeft >= 0)
        throw Refusal(triesLeft > 0 ? "wrong_captcha" : "input_captcha_again");
    account.isUnlocked = true;
}

void lock(CommandRequest& request) { request.account().isUnlocked = false; }

} // namespace

// Without extern, a const object at namespace scope would be visible in its own source file only.
extern const Area accountArea {
    .name = "account",
    .commands = {
        { { ServerPort::account, AccountRequest::BindGuest }, bindGuest },
        { { ServerPort::account, AccountRequest::ChangePassword }, changePassword },
        { { ServerPort::account, AccountRequest::BindRole }, bindRole },
        { { ServerPort::account, AccountRequest::BindUnlocked }, bindAnew },
        { { ServerPort::player, PlayerRequest::GetUnlockWait }, allowUnlocking },
        { { ServerPort::player, PlayerRequest::MailUnlockCode }, mailUnlockCode },
        { { ServerPort::player, PlayerRequest::UnlockAccount }, unlock },
        { { ServerPort::player, PlayerRequest::LockAccount }, lock },
        { { ServerPort::achievement, AchievementRequest::ReportShare }, noteShare },
        { { ServerPort::forgottenPassword, ForgottenPasswordRequest::MailCode }, mailForgottenPassword },
        { { ServerPort::forgottenPassword, ForgottenPasswordRequest::SetPassword }, setForgottenPassword },
        { { ServerPort::verification, VerificationRequest::ReportResult }, noteVerification },
    },
};

} // namespace practice
