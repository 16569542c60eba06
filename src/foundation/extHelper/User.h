#pragma once

#include <string>

// Is told when the player has logged in with an account of the shop that distributes the game.
class OnLoginComplate {
public:
    virtual ~OnLoginComplate() = default;
    virtual void Invork(const char* user, const char* token) = 0;
};

// The player's account with the shop that distributes the game. Also shows the bulletin, a web page, through the
// device.
class User {
public:
    // The listener isn't owned, and replaces the former one.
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

    // Tells the listener that a user has logged in, unless the name is shorter than five bytes: such names mean that
    // there is no user.
    static void completeLogin(const std::string& user, const std::string& token);
};

// Tells the Java side that the game is ready for its calls.
void GameInitComplate();
