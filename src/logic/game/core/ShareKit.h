#pragma once

#include "engine/base/Values.h"

#include <functional>

// Logs players in with their social networks and shares texts there. In place of real networks, it knows one practice
// user for each device, and shares by e-mail, or copies the text if there is no mail program.
class ShareKit {
public:
    enum State { Success = 1, Failure = 2, Cancelled = 3 };
    // Called in a later frame. info and error are null if there is nothing to report.
    using Answer = std::function<void(int state, int platform, engine::Dictionary* info, engine::Dictionary* error)>;

    static void open(const std::string& applicationKey, bool usesServerSettings);
    // Sets the keys that the network has given to this game. Without them, nobody can log in with this network.
    static void setPlatformConfig(int platform, const engine::Dictionary& keys);

    // The answer's info contains "id" and "name".
    static void getUserInfo(int platform, Answer answer);
    static void cancelAuthorize(int platform);

    // Shares the text in content's "content" at once, as doFBShare does: there is no menu.
    static void showShareMenu(const engine::Dictionary& content, Answer answer);
    static void doFBShare(int platform, const engine::Dictionary& content, Answer answer);
    // Copies the text, so that the player can paste it into a message, and tells him so.
    static void copyForPlayer(const std::string& text);
};
