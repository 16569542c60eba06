#pragma once

#include "stage/GameStage.h"
#include "stage/OnlineGame.h"
#include "stage/TemporaryFolder.h"

#include <functional>
#include <set>
#include <source_location>
#include <string>

// A stage for tests in which players log in. It has the settings of a new device, the static data and a practice
// server.
class LoginStage : public GameStage {
protected:
    // The screens of the closed classes don't open. `opened` names them by their first letter, with the text that they
    // are given: "M", "R(time out)".
    explicit LoginStage(std::set<std::string> closedScreens, practice::Options options = {});
    ~LoginStage() override;

    // Lets the game log in again and waits until it has. If no cause is given, the server cuts the connection.
    void logInAnew(const std::function<void()>& cause = {});
    // Lets the server carry the order out, but lose its answer with the connection. After the new login, the game knows
    // whether it was carried out, and a notice says that no answer has come.
    void loseTheAnswer(const std::function<void()>& order, int serverPort);
    // Logs in again, checks that the server tells of the same belongings that the game knew, and waits as settle() does.
    void expectSameAfterNewLogin(std::source_location where = std::source_location::current());
    // Waits until the game wants to open a closed screen, and checks that touches aren't kept away. Returns the text of
    // `opened`, and empties it.
    std::string nextScreen();

    static inline std::string opened;
    TemporaryFolder folder;
    OnlineGame game;
};
