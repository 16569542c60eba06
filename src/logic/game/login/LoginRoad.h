#pragma once

#include "client/ChangeListener.h"
#include "game/login/LoginTarget.h"

#include <optional>

// The one way into the game: logs in on a server and goes where the answer leads. That is the main screen or the
// tutorial, the creation of a role, or the question whether to take over an earlier role. The login is then remembered.
class LoginRoad : public engine::Object, public client::ChangeListener {
public:
    // Where a failed login leads
    enum class Otherwise {
        Stay, // the login screen is open, hears LoginHandle::eventFailed and tells the player the reason
        FormerServer, // the server where the player was; the login screen if the login fails after the account was accepted
        LoginScreen,
    };

    // Logs in. Opens a new connection if the game's leads to another server, or if another login is under way.
    static void logIn(const LoginTarget& target, Otherwise otherwise = Otherwise::LoginScreen);
    // Repeats the last login after its role has been created, bound or switched.
    static void logInAgain();
    // The server of the login that is under way, or else of the last one
    static std::string getServerName();
    // Ends the stay in the game: opens a fresh login screen, without a connection. A screen that asks something during
    // a login calls this when the player closes it without an answer.
    static void returnLoginScene(const std::string& message = {});
    // Ends the stay as returnLoginScene does, but tells nothing to the shop that distributes the game, which has
    // already logged the player out.
    static void sdkReturnLoginScene(const std::string& message = {});

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* parameter) override;

private:
    static LoginRoad& instance();

    void arrive(const char* screen, engine::Object* parameter = nullptr);
    void enterGame();
    void fail(int event, const std::string& reason);

    std::optional<LoginTarget> m_target; // set while a login is under way
    Otherwise m_otherwise = Otherwise::LoginScreen;
    int m_roleId = 0; // the role that has entered the game last; 0: none yet
};
