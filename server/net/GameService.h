#pragma once

#include "server/World.h"
#include "server/net/Listener.h"

#include <memory>
#include <set>

namespace practice {

// Speaks the protocol of the game server: numbered frames with requests and pings. Each answer goes to the client port
// that its request names.
class GameService {
public:
    GameService(boost::asio::io_context& context, int port, World& world, std::size_t realm);
    ~GameService();

    int port() const { return m_listener.port(); }
    void dropConnections();
    // Sends the pushes that have waited for the end of a request.
    void pushLate();
    bool isUsed() const { return m_isUsed; } // whether anybody has asked for something, or left, since the players were last saved
    // Sends the answers that have waited until the players were saved. Where saving has failed, the answers say that
    // the requests have failed.
    void noteSave(bool isSaved);

private:
    class Client;

    World& m_world;
    std::size_t m_realm;
    bool m_isUsed = false;
    std::set<std::shared_ptr<Client>> m_clients;
    Listener m_listener;
};

} // namespace practice
