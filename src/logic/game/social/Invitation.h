#pragma once

#include "engine/base/Values.h"

#include <string>

// The invitation to the game that players send their friends, and the ways to send it. If the device has no program for
// one of them, the game copies the text for the player to paste.
class Invitation {
public:
    static std::string text();
    // Asks the server for the link in the invitation, which has none until then.
    static void fetchLink();

    static void sendSms();
    static void sendMail();
    static void openShareMenu();
    static engine::Ref<engine::Dictionary> createShareContent();

private:
    class LinkRequest;
    static inline std::string INVIT_URL;
};
