#pragma once

#include "server/PracticeServer.h"

// The game's connection to a practice server of its own, for screens that ask the server something.
class OnlineGame {
public:
    OnlineGame();
    ~OnlineGame();

    practice::PracticeServer server;
};
