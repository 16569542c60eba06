#pragma once

#include "client/ChangeListener.h"
#include "game/core/Busy.h"
#include "game/core/DataAccessCallBack_.h"
#include "game/login/DeviceReport.h"
#include "game/login/LoginTarget.h"

#include <cstdint>
#include <optional>
#include <string>

// Takes a player from an account and its password to the loaded state of his role, and tells on the global event bus
// how that went. Where a connection comes back, it logs in again by itself.
//
// LoginRoad calls this and goes where the answer leads.
class LoginHandle : public engine::Object, public DataAccessCallBack_, public client::ChangeListener {
public:
    // Keys of the settings that hold the last login
    static constexpr const char* LAST_ID = "lastName";
    static constexpr const char* LAST_PASSWORD = "lastPassword"; // in ProtectedSettings
    static constexpr const char* LAST_SERVER_KEY = "lastServer";
    static constexpr const char* LAST_SERVER_ADDRESS = "lastAddress";
    static constexpr const char* LAST_SERVER_ID = "lastServerId";
    static constexpr const char* LAST_SERVER_LOCAL = "lastLocal";
    static constexpr const char* LOGIN_SID = "loginSid"; // in ProtectedSettings
    static constexpr const char* BIND_FLAG_KEY = "bindFlagKey"; // in the keychain

    // Events on the global bus. The first two carry the ServerException by changeO.
    static constexpr int eventFailed = 300; // the server hasn't accepted the account with its password, or hasn't answered
    static constexpr int eventRefused = 1222; // the account is right, but the server doesn't let the player in, or hasn't answered
    static constexpr int eventNoRole = 303; // fired when the account has no role on this server
    static constexpr int eventRolesToBind = 1233; // changeO: describes a role that the account may take over
    static constexpr int eventLoaded = 1062; // fired when the player is loaded, which also happens after each new connection
    static constexpr int eventLoggedInAgain = 1076; // logged in again on a new connection; the player is loaded next if the account has one
    static constexpr int eventWithoutRole = 1061; // logged in again, but the account has no role
    // Global::player is another object, and so is all that he owns: after each login, and when the server sends him whole.
    // Screens that show any of it show it anew.
    static constexpr int eventPlayerReplaced = 10030;

    static LoginHandle& instance();
    static void tellPlayerReplaced();

    // Logs in on the connection that the game has.
    void login(const LoginTarget& target);
    // Repeats the login that the server has accepted, at most once a second.
    void login();
    void reLogin();
    // Forgets who has logged in, and drops his requests.
    void reset();

    // Whether the player has been loaded on the present connection.
    bool isLoaded() const;
    const std::string& getLoginSid() const { return m_sid; }
    const std::string& getLoginAccount() const { return m_account; }

    // Whether the server has announced a switch, and the keychain names another server than this one: then nobody may
    // log in here with stored credentials.
    static bool checkBind(const std::string& address);
    // Keeps the address of the last login's server in the keychain when the server announces a switch.
    static void noteServerSwitch();

    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* exception) override;
    void changeOO(engine::Object* source, int code, engine::Object* roleId, engine::Object* result) override;

private:
    void certify(const LoginTarget& target);
    void certifyAgain();
    void continueLogin();
    void load();
    void loaded(client::IoBuffer& reply);
    void loggedInAgain();
    void rememberAccount() const;
    void wait();
    void fail(int event, const engine::Ref<engine::Object>& exception);

    std::string m_sid;
    std::string m_account; // the server's name for the account
    bool m_isSocial = false;
    int m_roleId = 0;
    bool m_isLoaded = false;
    std::optional<Busy> m_busy; // while the player waits for a login
    engine::Ref<client::Certify> m_attempt;
    std::int64_t m_nextLogin = 0;
    engine::Ref<DeviceReport> m_report = engine::make<DeviceReport>();
};
