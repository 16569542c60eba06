#pragma once

#include "client/Connect.h"
#include "client/IoBuffer.h"

#include <vector>

// A connection whose other end is the test. It collects the requests and answers them when the test says so, also late,
// twice or in another order.
class ScriptedServer : public client::Connect {
public:
    struct Request {
        int serverPort;
        int clientPort;
        int id;
        client::IoBuffer payload;
    };

    // Answers a request. The handler has to be the one that has sent it.
    void answer(client::TransmitHandler& handler, int id, int status, const client::IoBuffer& payload);

    const char* protocol() const override { return ""; }
    void dataHandle(client::TransmitHandler&) override { }
    void send(client::IoBuffer& payload) override;

    std::vector<Request> requests;
};
