#pragma once

#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "stage/LoginStage.h"

// A stage where Anna is logged in. Only the screens that a test opens are there.
class PlayerStage : public LoginStage {
protected:
    PlayerStage();

    // As another account of the server (game.server.addAccount). The password is its name.
    void logIn(const std::string& account);
    static Player& player() { return *Global::player; }
};
