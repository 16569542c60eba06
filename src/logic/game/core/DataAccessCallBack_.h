#pragma once

#include "client/ActionEvent.h"
#include "client/ActionListener.h"
#include "game/core/Command.h"

// Base class of all screens, managers and handlers that send requests to the game server. The results arrive in
// action(); tests/gallery/Requests.cpp is a complete example.
//
// A pending request keeps its sender alive. So a screen calls clear() when it closes: its destructor would be too late.
class DataAccessCallBack_ : public client::DataAccessCallBack {
public:
    void clear() override;

protected:
    // Sends a request to the game server. The result arrives in action() with the number that is given here, or else with the
    // command's own.
    void access(int serverPort, const client::IoBuffer& payload, int action);
    void access(int serverPort, const Command& request) { access(serverPort, request, request.id); }
    // Like access, but without the busy ring, so that the player can go on meanwhile.
    void askQuietly(int serverPort, const client::IoBuffer& payload, int action);
    void askQuietly(int serverPort, const Command& request) { askQuietly(serverPort, request, request.id); }
};
