#pragma once

#include "client/ActionEvent.h"
#include "client/ActionListener.h"
#include "client/IoBuffer.h"

// The base of every screen, manager and handler that asks the game server something. A pending request keeps the
// object alive; its result comes to action().
class DataAccessCallBack_ : public client::DataAccessCallBack {
public:
    void clear() override;

protected:
    // Sends a request on the game's connection. The action tells this object's requests apart.
    void access(int serverPort, client::IoBuffer* payload, int action);
};
