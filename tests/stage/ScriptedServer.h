#pragma once

#include "client/Connect.h"
#include "client/IoBuffer.h"

#include <vector>

// A connection whose other end is the test: it keeps the requests and answers them when the test says so, also late,
// twice or in another order.
class ScriptedServer : public client::Connect {
public:
    struct Request {
        int serverPort;
        int clientPort;
        int id;
        client::IoBuffer payload;
    };

    // To the handler that has sent the request.
    void answer(client::TransmitHandler& handler, int id, int status, const client::IoBuffer& payload);

    const char* protocol() const override { return ""; }
    void dataHandle(client::TransmitHandler&) override { }
    void send(client::IoBuffer& payload) override;

    std::vector<Request> requests;
};
