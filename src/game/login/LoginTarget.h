#pragma once

#include "game/login/Certify.h"
#include "game/login/ServerEntry.h"

// Who logs in, and where.
struct LoginTarget {
    ServerEntry server;
    std::string account = client::Certify::DEFAULT_ID;
    std::string password; // a guest's is the device's id, whatever stands here

    bool isGuest() const { return account == client::Certify::DEFAULT_ID; }
};
