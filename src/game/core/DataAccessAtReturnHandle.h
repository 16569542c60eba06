#pragma once

#include "client/DataAccessHandler.h"
#include "common/ClientPort.h"

// The game's requests. The global event bus hears 1041 for each that is sent and 1042 for each that ends, so that
// the busy sign can be shown meanwhile.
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
