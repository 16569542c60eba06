#pragma once

#include "client/IoBuffer.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace practice {

struct Account;

// A client's connection to a game server.
class Session {
public:
    virtual ~Session() = default;
    // Sends a message to the client's handler of that port. Only the server's thread may call this.
    virtual void push(int clientPort, const client::IoBuffer& payload) = 0;
    // Sends a message once the current request has been answered, whoever has sent that request.
    void pushLater(int clientPort, const client::IoBuffer& payload) { later.emplace_back(clientPort, payload); }
    // Closes the connection. The game then connects and logs in again.
    virtual void end() { }

    std::size_t realm = 0; // the number of the game server
    std::string address;
    std::string login; // the id of the login, by which the device can renew it
    std::string device;
    std::optional<int> seed; // the game encodes its next credential with it
    Account* account = nullptr; // null until the player has logged in
    std::vector<std::pair<int, client::IoBuffer>> later;
};

} // namespace practice
