#pragma once

#include "game/login/LoginTarget.h"

// The last login. The login screen begins with it, and the game uses it when a connection comes back, and on another
// server or with another role.
class LastLogin {
public:
    static LoginTarget get(); // a guest if nobody has logged in yet
    // Remembers the login, and notes the server in the account's record.
    static void set(const LoginTarget& target);
    // Remembers the account after a binding or a new password.
    static void setAccount(const std::string& account, const std::string& password);
};
