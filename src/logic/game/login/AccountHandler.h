#pragma once

#include "client/ChangeListener.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <string>

struct LoginTarget;

// Removes all that the device keeps under a role's name, since another role may take the name.
void forgetRole(const std::string& role);

// Changes the account behind the role: binds the role to an address, changes the password or unlocks the account. It
// tells the player itself why something isn't done; events on the global bus tell what is done.
class AccountHandler : public engine::Object, public OrderSender, public client::ChangeListener {
public:
    static constexpr int eventBound = 1070;
    static constexpr int eventUnlocked = 1318; // fired when the account was unlocked, or locked again
    static constexpr int eventPasswordChanged = 3001;
    static constexpr int eventCodeMailed = 10001; // fired with changeI and a MailAnswer: whether a code for a new password was mailed
    static constexpr int eventPasswordSet = 10002; // fired with changeI and a PasswordAnswer: whether a mailed code has set a new password
    static constexpr int eventUnlockCodeMailed = 10003;
    static constexpr int eventFailed = 10005; // fired when a request got no answer, or was refused

    enum MailAnswer { Mailed = -1, NotToday = 0, UnknownAccount = 1 };
    enum PasswordAnswer { Set = -1, AskAgain = 0 }; // a greater number tells how many tries are left

    AccountHandler();

    // Whether the answer to a binding got lost, so that the player can't order another before the next login. Tells him so.
    static bool mustWait();
    // If the account has ordered a binding that nobody has answered, tells a player on the login screen where his port may be.
    static void tellUnheard(const std::string& account);
    // Called after a login: if the player has ordered a binding that nobody has answered, perhaps before the game was
    // started, tells him what has become of it.
    static void tellFormerBinding();
    void bind(const std::string& address, const std::string& password);
    void giveUpBinding();
    // Binds the role of the device's guest to the account with which the player logs in.
    void bindRole();
    // Binds the role that the player plays to the account of the social network where he has just signed in.
    void bindSocially();
    void changePassword(const std::string& current, const std::string& wanted);
    void mailCode(const std::string& address);
    void setPassword(const std::string& address, const std::string& password, const std::string& code);
    // Gives the account up with all its roles, and opens the login screen.
    void clearAccount();
    void mailUnlockCode();
    void unlock(const std::string& code);

    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

private:
    void sendBinding();
    bool repeatBinding();
    void bindTo(const LoginTarget& account, int action);
    void readBinding(client::IoBuffer& answer);
    void readSocialBinding(client::IoBuffer* answer, const std::string& error);
    void tellBound();
    void forgetOwnBinding();
    void fail(const std::string& text);

    std::string m_account;
    std::string m_password;
    const std::string m_accountBefore; // the account that the device remembered before the order
    const std::string m_unheardBefore; // the setting with an earlier binding that nobody has answered
    engine::Weak<engine::Object> m_player; // the player object from before the order
    const int m_playerId; // the player's id: each login makes another object, but keeps the id
    int m_tries = 0;
};
