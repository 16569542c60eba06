#pragma once

#include "engine/base/Values.h"

#include <functional>

// Signs players in with their social networks and shares texts there. This is a stand-in: it knows one practice
// user a device, and shares by a mail, or by copying the text where there is no mail program.
class ShareKit {
public:
    enum State { Success = 1, Failure = 2, Cancelled = 3 };
    // Comes in a later frame. Info and error are null where there is nothing to say.
    using Answer = std::function<void(int state, int platform, engine::Dictionary* info, engine::Dictionary* error)>;

    static void open(const std::string& applicationKey, bool usesServerSettings);
    // The keys that the network has given the game. Without them it lets nobody in.
    static void setPlatformConfig(int platform, const engine::Dictionary& keys);

    // The info holds "id" and "name".
    static void getUserInfo(int platform, Answer answer);
    static void cancelAuthorize(int platform);

    // The content's text is under "content". The menu lets the player choose a network; the other shares at once.
    static void showShareMenu(const engine::Dictionary& content, Answer answer);
    static void doFBShare(int platform, const engine::Dictionary& content, Answer answer);
    // Where no program takes a text, he can still paste it into a message, and is told so.
    static void copyForPlayer(const std::string& text);
};
