#pragma once

#include "engine/base/Values.h"
#include "game/core/OrderSender.h"

#include <string>

// The game's side of social networks: players sign in through one, or share something there.
// In files that use the engine's namespace it is ::Shared.
class Shared : public engine::Object, public OrderSender {
public:
    // The name of an account that a social network has proved: this mark, and a digest of the user's id in the network
    static constexpr const char* AUTH_TYPE_FACEBOOK = "@facebook@";
    // Stands before the name of a social network's account where somebody wants to log in with it.
    static constexpr const char* AUTH_TYPE = "login_auth_type";
    // The key of a setting with the last sign-in: the user's id in the network, AUTH_TYPE and his account
    static constexpr const char* AUTH_LOGIN_ID = "auth_login_id";
    static constexpr const char* userNameKey = "facebookname"; // the key of a setting: the user's name in the network

    static constexpr int eventSignedIn = 1072; // comes by changeOO with the account and the password to log in with
    static constexpr int eventToBind = 1246; // fired when the player has signed in to bind his role to the social network's account
    static constexpr int eventShared = 1178;
    static constexpr int eventReported = 10414; // fired when the server has answered the report of a share, or hasn't in time
    static constexpr int eventNotShared = 1180;

    enum Platform { TencentWeibo = 2, Facebook = 10, Twitter = 11 };
    enum AuthType { LogIn, Bind };

    static Shared* instance();

    void signIn(AuthType type);
    static void clearAllAuth();
    struct User {
        std::string id;
        std::string account; // empty if nobody has signed in through a social network
    };
    static User lastUser();
    static bool isSocial(const std::string& account) { return account.starts_with(AUTH_TYPE_FACEBOOK); }

    // Shares a text on the network through which players sign in.
    void shareText(const std::string& text);
    void shareResultHandler(int state, engine::Dictionary* error);
    void action(client::ActionEvent& event) override;

    void getUserResultHandler(int state, int platform, const engine::Dictionary* user, const engine::Dictionary* error);

private:
    AuthType m_authType = LogIn;
};
