#pragma once

#include "engine/base/Values.h"
#include "game/core/OrderSender.h"

#include <string>

// The game's side of social networks: players sign in through one, or share something there.
// In files that use the engine's namespace it is ::Shared.
class Shared : public engine::Object, public OrderSender {
public:
    // An account that a network has proved is called by the platform's mark and a digest of who he is there.
    static constexpr const char* AUTH_TYPE_FACEBOOK = "@facebook@";
    // Stands before such an account where a login is asked for.
    static constexpr const char* AUTH_TYPE = "login_auth_type";
    // A setting: who has signed in last, then AUTH_TYPE and the account.
    static constexpr const char* AUTH_LOGIN_ID = "auth_login_id";
    static constexpr const char* userNameKey = "facebookname"; // a setting, too

    static constexpr int eventSignedIn = 1072; // changeOO: account and password to log in with
    static constexpr int eventToBind = 1246; // he has signed in, so that his role can be bound to that account
    static constexpr int eventShared = 1178;
    static constexpr int eventNotShared = 1180;

    enum Platform { TencentWeibo = 2, Facebook = 10, Twitter = 11 };
    enum AuthType { LogIn, Bind };

    static Shared* instance();

    void signIn(AuthType type);
    static void clearAllAuth(); // forgets who has
    struct User {
        std::string id;
        std::string account; // empty where nobody has signed in
    };
    static User lastUser();
    static bool isSocial(const std::string& account) { return account.starts_with(AUTH_TYPE_FACEBOOK); }

    // On the network that the game signs in with
    void shareText(const std::string& text);
    void shareResultHandler(int state, engine::Dictionary* error);
    void action(client::ActionEvent& event) override;

    void getUserResultHandler(int state, int platform, const engine::Dictionary* user, const engine::Dictionary* error);

private:
    AuthType m_authType = LogIn;
};
