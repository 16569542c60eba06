#pragma once

#include "game/core/Global.h"
#include "game/login/Certify.h"
#include "game/login/ServerEntry.h"
#include "game/login/Shared.h"

// Who logs in, and where.
struct LoginTarget {
    ServerEntry server;
    std::string account = client::Certify::DEFAULT_ID;
    std::string password; // of guests and of who comes through a social network: none

    bool isGuest() const { return account == client::Certify::DEFAULT_ID; }
    bool isSocial() const { return account.starts_with(Shared::AUTH_TYPE_FACEBOOK); }
    // What proves the account: of those without a password it is the device's id.
    const std::string& getPassword() const { return isGuest() || isSocial() ? Global::OS_UDID : password; }
};
