#include "client/ClientHelpers.h"
#include "engine/file/PropertyList.h"
#include "server/Area.h"
#include "server/login/Accounts.h"

namespace practice {

namespace {

constexpr int bound = 8;
constexpr int refused = 0;
constexpr int mailSent = -1;
constexpr int tomorrow = 0;
constexpr int unknownAccount = 1;

// Whether the player's account has this login name and secret already. It has where the game repeats an order whose
// answer got lost.
bool plays(const Visit& visit, const std::string& loginName, const std::string& secret)
{
    return visit.loginName() == loginName && visit.account().secret == secret;
}

void tellBound(Visit& visit, bool isBound)
{
    visit.waitsForSave = isBound;
    visit.reply.writeByte(isBound ? bound : refused);
}

// Binds the player's account to an address and a password. Guests may do so, and players whose account was unlocked.
void bindAddress(Visit& visit, bool mayBind)
{
    std::string address = visit.request.readUtf();
    std::string secret = visit.request.readUtf();
    const bool isBound = plays(visit, keptLoginName(visit.world, address), secret)
        || (mayBind && hasPassword(address) && renameAccount(visit.world, visit.loginName(), address, secret));
    if (isBound) {
        visit.account().isUnlocked = false;
        endLogins(visit.account(), visit.session->login);
    }
    tellBound(visit, isBound);
}

void bindGuest(Visit& visit) { bindAddress(visit, isGuest(visit.loginName())); }
void bindAnew(Visit& visit) { bindAddress(visit, visit.account().isUnlocked); }

// Binds the device's guest to a social network or a password. If these have an account already, it gets the guest's players.
void bindRole(Visit& visit)
{
    std::string name = visit.request.readUtf();
    std::string password = visit.request.readUtf();
    std::string device = visit.request.readUtf();
    std::string loginName = password.empty() ? socialMark + name : keptLoginName(visit.world, name);
    std::string secret = client::md5(password.empty() ? device : password);
    auto account = visit.world.accounts.find(loginName);
    bool isBound = false;
    if (account == visit.world.accounts.end())
        isBound = isGuest(visit.loginName()) && (password.empty() || hasPassword(loginName))
            && renameAccount(visit.world, visit.loginName(), loginName, secret);
    else if (account->second.secret == secret)
        isBound = joinAccounts(visit.world, loginName, guestOf(device))
            || (plays(visit, loginName, secret) && !visit.world.accounts.contains(guestOf(device)));
    tellBound(visit, isBound);
}

void changePassword(Visit& visit)
{
    const std::string current = visit.request.readUtf();
    const std::string wanted = visit.request.readUtf();
    std::string& secret = visit.account().secret;
    const bool isHis = secret == current || secret == wanted; // the wanted password is already set where an earlier answer was lost
    if (!isHis || wanted.size() > longestCredential)
        throw Refusal("account_or_password_wrong");
    secret = wanted;
    endLogins(visit.account(), visit.session->login);
    visit.waitsForSave = true;
}

void mailForgottenPassword(Visit& visit)
{
    std::string address = keptLoginName(visit.world, visit.request.readUtf());
    auto account = visit.world.accounts.find(address);
    if (account == visit.world.accounts.end() || !hasPassword(address))
        return visit.reply.writeByte(unknownAccount);
    visit.reply.writeByte(mailCode(account->second, address) ? mailSent : tomorrow);
}

void setForgottenPassword(Visit& visit)
{
    std::string address = keptLoginName(visit.world, visit.request.readUtf());
    std::string secret = visit.request.readUtf();
    const std::string code = visit.request.readUtf();
    if (secret.size() > longestCredential)
        throw Refusal("account_or_password_wrong");
    auto account = visit.world.accounts.find(address);
    int triesLeft = 0;
    if (account != visit.world.accounts.end()) {
        const std::string before = account->second.mail.lastOrder;
        triesLeft = setPassword(account->second, secret, code);
        if (account->second.mail.lastOrder != before) // a repeated order throws nobody out who has logged in with the new password
            logOut(visit.world, address, visit.session.get());
    }
    visit.waitsForSave = triesLeft < 0;
    visit.reply.writeByte(triesLeft);
}

const std::string& requestKey()
{
    static const std::string key = engine::PropertyList::readDictionary(MARIVO_ASSETS "/config/settings.plist")->text("requestKey");
    return key;
}

// Notes whether the player has passed the verification. If he has failed, the game asks him again.
void noteVerification(Visit& visit)
{
    bool hasPassed = visit.request.readBoolean();
    std::string signature = visit.request.readUtf();
    std::string signedText = std::to_string(visit.player().id) + (hasPassed ? "1" : "0");
    if (signature != client::strlwr(client::md5(signedText + requestKey())))
        throw Refusal("connect server error");
    Verification& verification = visit.account().verification;
    if (hasPassed)
        verification.answers = 0;
    writeVerification(verification, visit.reply);
}

void noteShare(Visit&) { }

void allowUnlocking(Visit& visit) { visit.reply.writeInt(0); }

void mailUnlockCode(Visit& visit)
{
    if (!mailCode(visit.account(), visit.loginName()))
        throw Refusal("retrieve_next_day");
}

void unlock(Visit& visit)
{
    Account& account = visit.account();
    const std::string code = visit.request.readUtf();
    if (const int triesLeft = account.isUnlocked ? -1 : checkCode(account, code); triesLeft >= 0)
        throw Refusal(triesLeft > 0 ? "wrong_captcha" : "input_captcha_again");
    account.isUnlocked = true;
}

void lock(Visit& visit) { visit.account().isUnlocked = false; }

} // namespace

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
