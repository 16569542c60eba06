#pragma once

#include "server/PracticeServer.h"

// The game's connection to a practice server of its own, and the way to its game centre, for screens that ask something.
class OnlineGame {
public:
    explicit OnlineGame(practice::Options options = {});
    ~OnlineGame();

    practice::PracticeServer server;
};
