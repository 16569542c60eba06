#pragma once

#include "client/ChangeListener.h"
#include "game/login/LoginTarget.h"

#include <optional>

// The one way into the game: logs in on a server and goes where the answer leads. That is the main screen or the
// tutorial, the creation of a role, or the question whether to take over an earlier role. The login is then remembered.
class LoginRoad : public engine::Object, public client::ChangeListener {
public:
    // Where a failed login leads. Except on the login screen, the player is told why.
    enum class Otherwise {
        Stay, // the login screen is there: it hears LoginHandle::eventFailed and tells it in its own way
        FormerServer, // to where the player still is, unless the new server knew him
        LoginScreen,
    };

    // On the connection that the game has, if it leads to that server, else on a new one.
    static void logIn(const LoginTarget& target, Otherwise otherwise = Otherwise::LoginScreen);
    // The last login once more, after its role has been created, bound or switched.
    static void logInAgain();
    // Of the login that is under way, else of the last one
    static std::string getServerName();
    // Ends the stay in the game: a fresh login screen, without a connection. Also for whoever closes a question that a
    // login has led to.
    static void returnLoginScene(const std::string& message = {});
    // The same where the channel that sold the game has logged the player out already.
    static void sdkReturnLoginScene(const std::string& message = {});

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* parameter) override;

private:
    static LoginRoad& instance();

    void arrive(const char* screen, engine::Object* parameter = nullptr);
    void enterGame();
    void fail(int event, const std::string& reason);

    std::optional<LoginTarget> m_target; // while a login is under way
    Otherwise m_otherwise = Otherwise::LoginScreen;
    int m_roleId = 0; // who has entered the game last; 0 for nobody yet
};
