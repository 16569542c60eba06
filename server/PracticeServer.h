#pragma once

#include "server/Faults.h"

#include <memory>
#include <string>

namespace client {
class IoBuffer;
}

namespace practice {

struct World;

struct Options {
    // 0 takes any free port.
    int gamePort = 0;
    int centrePort = 0;
    int updatePort = 0;
    std::string files; // the folder whose files the updates bring; none without it
};

// All services of the practice server, on loopback and on a thread of their own.
class PracticeServer {
public:
    // Throws a std::exception where a port is taken.
    explicit PracticeServer(Options options = {});
    ~PracticeServer();

    // Ends every connection. A server that starts again has the same ports and players, and reads its files
    // anew.
    void stop();
    void start();

    std::string gameAddress() const;
    std::string centreAddress() const;
    int updatePort() const { return m_options.updatePort; }

    void addAccount(const std::string& name, const std::string& password);
    // Sends this to the handler of that client port. False where the account isn't logged in.
    bool push(const std::string& account, int clientPort, const client::IoBuffer& payload);
    void setBulletin(const std::string& address);
    void setUpdateMandatory(bool isMandatory);

    // The next requests to the game server go wrong.
    void misbehave(Fault fault, int times = 1);
    // The next requests to the game centre and the update service do.
    void misbehaveOverHttp(Fault fault, int times = 1);
    void dropConnections();

private:
    struct Services;

    Options m_options;
    std::unique_ptr<World> m_world;
    std::unique_ptr<Services> m_services;
};

} // namespace practice
