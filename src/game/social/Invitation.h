#pragma once

#include "engine/base/Values.h"

#include <string>

// The invitation to the game that players send their friends, and the ways to send it. Where no program takes it, the
// player can still paste it into one.
class Invitation {
public:
    static std::string text();
    // Its link comes from the server, and until then it has none.
    static void fetchLink();

    static void sendSms();
    static void sendMail();
    static void openShareMenu();
    static engine::Ref<engine::Dictionary> createShareContent();

private:
    class LinkRequest;
    static inline std::string INVIT_URL;
};
