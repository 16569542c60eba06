#pragma once

#include "game/login/LoginTarget.h"

// The login that the next start of the game, a new connection, another server and another role go back to.
class LastLogin {
public:
    static LoginTarget get(); // a guest where there is none
    // Notes the server in the account's record, too.
    static void set(const LoginTarget& target);
    // After a binding or a new password.
    static void setAccount(const std::string& account, const std::string& password);
};
