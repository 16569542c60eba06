#pragma once

#include "client/ChangeListener.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <string>

struct LoginTarget;

// All that the device keeps by the role's name, which the next one may take.
void forgetRole(const std::string& role);

// Changes the account behind the role: binds it to an address, changes its password or unlocks it. Says itself why
// something isn't done; what is done is told on the global event bus.
class AccountHandler : public engine::Object, public OrderSender, public client::ChangeListener {
public:
    static constexpr int eventBound = 1070;
    static constexpr int eventUnlocked = 1318; // or locked again
    static constexpr int eventPasswordChanged = 3001;
    static constexpr int eventCodeMailed = 10001; // to a forgotten account; changeI with the answer
    static constexpr int eventPasswordSet = 10002; // with a mailed code; changeI with the answer
    static constexpr int eventUnlockCodeMailed = 10003;
    static constexpr int eventFailed = 10005; // the request, or what it asked for

    enum MailAnswer { Mailed = -1, NotToday = 0, UnknownAccount = 1 };
    enum PasswordAnswer { Set = -1, AskAgain = 0 }; // above: tries that are left

    AccountHandler();

    // While a binding stands that nobody has answered. Says so, too.
    static bool mustWait();
    void bind(const std::string& address, const std::string& password);
    void giveUpBinding();
    // The role that the device has for the account that the player logs in with.
    void bindRole();
    // The role that is played, to whom the player is in a social network. He has just signed in there.
    void bindSocially();
    void changePassword(const std::string& current, const std::string& wanted);
    void mailCode(const std::string& address);
    void setPassword(const std::string& address, const std::string& password, const std::string& code);
    // With all its roles. Then the login screen opens.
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
    std::string getOwner() const;
    void fail(const std::string& text);

    std::string m_account;
    std::string m_password;
    const std::string m_accountBefore; // that the device remembers
    engine::Weak<engine::Object> m_player; // who was there when the order was sent
    const int m_playerId; // stays, while each login makes another object
    int m_tries = 0;
};
