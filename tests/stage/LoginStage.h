#pragma once

#include "stage/GameStage.h"
#include "stage/OnlineGame.h"
#include "stage/TemporaryFolder.h"

#include <functional>
#include <set>
#include <string>

// A stage where players log in: settings as fresh as a new device's, the static data, and a practice server.
class LoginStage : public GameStage {
protected:
    // The screens of these classes don't open. They are written down by their first letter, with the text that they are
    // given: "M", "R(time out)".
    explicit LoginStage(std::set<std::string> closedScreens, practice::Options options = {});
    ~LoginStage() override;

    // Lets the game log in again and waits until it is back. By default its line is cut.
    void logInAnew(const std::function<void()>& cause = {});
    // The server carries the order out, but its answer is lost with the connection. The new login tells what has become of it,
    // and a notice that nobody has answered.
    void loseTheAnswer(const std::function<void()>& order, int serverPort);
    // Waits until one has opened, and checks that the player can go on there. What it returns is forgotten.
    std::string nextScreen();

    static inline std::string opened;
    TemporaryFolder folder;
    OnlineGame game;
};
