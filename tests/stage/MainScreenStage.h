#pragma once

#include "stage/LoginStage.h"

// A stage for tests that begin on the main screen of a player called Anna.
class MainScreenStage : public LoginStage {
protected:
    explicit MainScreenStage(bool isTall = false);
    ~MainScreenStage() override;

    // Logs Anna in, which opens the main screen. Changes that a test makes to her on the server before are known to the
    // game then.
    void logIn();

private:
    bool m_isTall;
};
