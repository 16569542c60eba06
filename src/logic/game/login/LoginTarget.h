#pragma once

#include "game/core/Global.h"
#include "game/login/Certify.h"
#include "game/login/ServerEntry.h"

struct LoginTarget {
    ServerEntry server;
    std::string account = client::Certify::DEFAULT_ID;
    std::string password; // empty for a guest

    bool isGuest() const { return account == client::Certify::DEFAULT_ID; }
    // What proves the account: a guest's password is the device's id.
    const std::string& getPassword() const { return isGuest() ? Global::OS_UDID : password; }
};
