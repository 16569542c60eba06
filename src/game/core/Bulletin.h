#pragma once

#include "engine/net/HttpClient.h"

// Asks the game centre whether there is a bulletin to show before the first login. The answer counts even
// when the screen that asked has gone; the login waits for it.
class Bulletin : public engine::Object {
public:
    static constexpr int eventDemanded = 1194; // the game centre has answered, and there is one
    static constexpr int eventClosed = 2063; // by the player, or because a dialog comes up

    static void request();

private:
    void answered(const engine::HttpResponse& response);
    static void show();
};
