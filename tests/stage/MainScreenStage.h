#pragma once

#include "stage/LoginStage.h"

// A stage for tests that begin on the main screen. Its player is Anna.
class MainScreenStage : public LoginStage {
protected:
    explicit MainScreenStage(bool isTall = false);
    ~MainScreenStage() override;

    // Opens the main screen. What a test changes about Anna before, the game hears as she logs in.
    void logIn();

private:
    bool m_isTall;
};
