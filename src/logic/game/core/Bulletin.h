#pragma once

#include "engine/net/HttpClient.h"

// Asks the game centre whether there is a bulletin to show before the login. The login waits for the answer, even if
// the screen that asked has closed.
class Bulletin : public engine::Object {
public:
    static constexpr int eventDemanded = 1194; // fired if the game centre has answered that there is a bulletin
    static constexpr int eventClosed = 2063; // fired when the player or an opening dialog closes the bulletin

    static void request();

private:
    void answered(const engine::HttpResponse& response);
    static void show();
};
