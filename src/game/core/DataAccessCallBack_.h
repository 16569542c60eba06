#pragma once

#include "client/ActionEvent.h"
#include "client/ActionListener.h"
#include "client/IoBuffer.h"

// The base of every screen, manager and handler that asks the game server something. Its results come to action();
// tests/gallery/Requests.cpp shows all of it.
//
// A pending request keeps the object alive: a screen that is closed calls clear() as it goes, not in its destructor.
class DataAccessCallBack_ : public client::DataAccessCallBack {
public:
    void clear() override;

protected:
    // Sends a request on the game's connection. The action tells this object's requests apart.
    void access(int serverPort, const client::IoBuffer& payload, int action);
    // The same without the busy ring: the player goes on meanwhile.
    void askQuietly(int serverPort, const client::IoBuffer& payload, int action);
};
