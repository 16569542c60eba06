#pragma once

#include "stage/GameStage.h"
#include "stage/OnlineGame.h"
#include "stage/TemporaryFolder.h"

#include <set>
#include <string>

// A stage where players log in: settings as fresh as a new device's, the static data, and a practice server.
class LoginStage : public GameStage {
protected:
    // The screens of these classes don't open. They are written down by their first letter, with the text that they are
    // given: "M", "R(time out)".
    explicit LoginStage(std::set<std::string> closedScreens);
    ~LoginStage() override;

    // Waits until one has opened, and checks that the player can go on there. What it returns is forgotten.
    std::string nextScreen();

    static inline std::string opened;
    TemporaryFolder folder;
    OnlineGame game;
};
