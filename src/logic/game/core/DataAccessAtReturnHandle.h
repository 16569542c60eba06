#pragma once

#include "client/DataAccessHandler.h"
#include "common/ClientPort.h"

// Sends the game's requests with the busy ring: fires eventStarted on the global event bus when a request is sent, and eventEnded
// when it ends.
class DataAccessAtReturnHandle : public client::DataAccessHandler {
public:
    static constexpr int returnPort = ClientPort::reply;
    static constexpr int eventStarted = 1041;
    static constexpr int eventEnded = 1042;

    DataAccessAtReturnHandle() { setAccessReturnPort(returnPort); }

protected:
    void requestStarted() override;
    void requestEnded() override;
};
