#pragma once

#include "server/World.h"
#include "server/net/Listener.h"

#include <memory>
#include <set>

namespace practice {

// The game server's protocol: requests and pings in numbered frames, each answered on the client port it names.
class GameService {
public:
    GameService(boost::asio::io_context& context, int port, World& world, std::size_t realm);
    ~GameService();

    int port() const { return m_listener.port(); }
    void dropConnections();
    // What clients were to be told once the request was answered.
    void pushLate();
    // Sends the answers that have waited for it. Where nothing could be saved, these requests have failed.
    void noteSave(bool isSaved);

private:
    class Client;

    World& m_world;
    std::size_t m_realm;
    std::set<std::shared_ptr<Client>> m_clients;
    Listener m_listener;
};

} // namespace practice
