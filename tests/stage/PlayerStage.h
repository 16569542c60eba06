#pragma once

#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "stage/LoginStage.h"

// A stage in which a player called Anna is logged in. The main screen doesn't open; a test opens the screens that it
// needs.
class PlayerStage : public LoginStage {
protected:
    PlayerStage();

    // Logs in another account, which game.server.addAccount has made. Its password has to be the account's name.
    void logIn(const std::string& account);
    // Makes an account whose player has begun like this, and logs him in: logIn("admiral", PlayerState::veteran). He has the
    // account's name.
    void logIn(const std::string& account, practice::PlayerState (*begin)(int now));
    // Asks the server which activities are on.
    void askWhatIsOn();
    static Player& player() { return *Global::player; }
};
