#pragma once

#include "client/IoBuffer.h"

#include <optional>
#include <string>

namespace practice {

struct Account;

// A client that is connected to the game server.
class Session {
public:
    virtual ~Session() = default;
    // For the client's handler of that port. On the server's thread only.
    virtual void push(int clientPort, const client::IoBuffer& payload) = 0;

    std::size_t realm = 0; // the game server that it is connected to
    std::string address;
    std::optional<int> seed; // for its next credential
    Account* account = nullptr; // once it has logged in
};

} // namespace practice
