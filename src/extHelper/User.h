#pragma once

#include <string>

// Hears of a login through a channel's own account.
class OnLoginComplate {
public:
    virtual ~OnLoginComplate() = default;
    virtual void Invork(const char* user, const char* token) = 0;
};

// The player's account with the channel that sold the game, and the bulletin, which the device shows.
class User {
public:
    // The listener isn't owned and takes the place of the former one.
    static std::string Login(OnLoginComplate* listener);
    static void Logout();
    static void exit();
    static void enterSDKUserCenter();
    static void guideFinished();
    static void registComplate(const char* text);
    static void loginSuccess();
    static bool isAppsflyerPlayer();

    static void loadSystemBulletinWebViewWithFrameInJava(const std::string& url, float x, float y, float width, float height);
    static void showSystemBulletinWebViewWithFrameInJava();
    static void removeSystemBulletinWebViewInJava();

    // Tells the listener. Names of less than five bytes stand for no user.
    static void completeLogin(const std::string& user, const std::string& token);
};

// The game is ready for the device's calls.
void GameInitComplate();
