#pragma once

#include "client/IoBuffer.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace practice {

struct Account;

// A client that is connected to the game server.
class Session {
public:
    virtual ~Session() = default;
    // For the client's handler of that port. On the server's thread only.
    virtual void push(int clientPort, const client::IoBuffer& payload) = 0;
    // The same, once the request that is being served, whoever asks, has been answered.
    void pushLater(int clientPort, const client::IoBuffer& payload) { later.emplace_back(clientPort, payload); }
    // Cuts the line. The game then comes back and logs in anew.
    virtual void end() { }

    std::size_t realm = 0; // the game server that it is connected to
    std::string address;
    std::string login; // by whose id it can come back
    std::string device; // that it plays on
    std::optional<int> seed; // for its next credential
    Account* account = nullptr; // once it has logged in
    std::vector<std::pair<int, client::IoBuffer>> later;
};

} // namespace practice
