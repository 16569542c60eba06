#pragma once

#include "server/PlayerState.h"
#include "stage/PlayerStage.h"
#include "stage/Screens.h"

// A stage on which a veteran, the admiral, can open each screen by its name
class ScreensStage : public PlayerStage {
protected:
    ScreensStage()
    {
        logIn("admiral", practice::PlayerState::veteran);
        prepare();
    }
    // Gives him anew what he lacks for some screens, and begins all activities anew, since most of them end after half an hour.
    void prepare()
    {
        game.server.edit("admiral", prepareForScreens);
        logInAnew();
        askWhatIsOn();
    }
};
