#pragma once

#include "game/core/GameApplication.h"
#include "stage/LoginStage.h"

// The game as a player starts it, up to the login screen. Since it can't be ended within a process, such a test has a
// program of its own.
class WholeGame : public LoginStage {
protected:
    explicit WholeGame(bool isTall = false, practice::Options options = {});

    // Time passes, and the network runs with it.
    void live(float seconds);
    // As the account's only player on the first server; the password is the account's name.
    void logIn(const std::string& account);
    // A new login tells the same as the client has worked out. Fails where they differ.
    void compareWithServer();

private:
    GameApplication m_application;
};
