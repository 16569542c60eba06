#pragma once

#include "server/Realm.h"
#include "server/net/Faults.h"
#include "server/player/PlayersFile.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

namespace practice {

class PlayerState;
struct World;

struct Options {
    // 0 takes any free port.
    std::array<int, realmCount> gamePorts {};
    int centrePort = 0;
    int updatePort = 0;
    std::string files; // the folder whose files the updates bring; none without it
    bool hasStrangers = false; // some 300 invented players on each game server
    std::string players; // the folder where the players are kept; without it they end with the server
};

// All services of the practice server, on loopback and on a thread of their own.
class PracticeServer {
public:
    // Throws a std::exception where a port is taken, or the players can't be read.
    explicit PracticeServer(Options options = {});
    ~PracticeServer();

    // Ends every connection and every login. A server that starts again has the same ports and players, and reads its
    // files anew, that of its players, too.
    void stop();
    void start();

    std::string gameAddress(std::size_t realm = 0) const;
    std::string centreAddress() const;
    int updatePort() const { return m_options.updatePort; }

    // With these roles on the first game server. Does nothing, and returns false, where there is such an account.
    // They begin as players of some days, or as this tells.
    void addAccount(const std::string& name, const std::string& password, const std::vector<std::string>& roles = { "Anna" });
    bool addAccount(
        const std::string& name, const std::string& password, const std::vector<std::string>& roles, PlayerState (*begin)(int now));
    // The server plays these while nobody else does.
    void addNeighbour(const std::string& account, const std::vector<std::string>& roles, PlayerState (*begin)(int now));
    // Whoever logs in there, with this password from now on, can silence and ban others. No file keeps that right.
    void appointGameMaster(const std::string& account, const std::string& password);
    // What was last sent to the account's address.
    std::string mailedCode(const std::string& account) const;
    // Clients of an older version are sent to that address.
    void setWantedVersion(float version, const std::string& clientAddress);
    // Its player has to prove that he is no program.
    void suspect(const std::string& account);
    // Changes the first role of an account, as time and chance would.
    void edit(const std::string& account, const std::function<void(PlayerState&)>& change);
    // Sends this to the handler of that client port. False where the account isn't logged in.
    bool push(const std::string& account, int clientPort, const client::IoBuffer& payload);
    void setBulletin(const std::string& address);
    // New guests begin with the tutorial. As a rule they begin in the port.
    void setTeaching(bool isTeaching);
    void setUpdateMandatory(bool isMandatory);

    // The next requests to the game server go wrong, all of them or those to one of its ports.
    void misbehave(Fault fault, int times = 1, int serverPort = 0);
    std::size_t countFaultsLeft() const;
    // The next requests to the game centre and the update service do.
    void misbehaveOverHttp(Fault fault, int times = 1);
    // What was still to go wrong doesn't.
    void behave();
    void dropConnections();

private:
    struct Services;
    struct KeptPorts;

    void loadPlayers();

    Options m_options;
    std::unique_ptr<World> m_world;
    PlayersFile m_players;
    std::unique_ptr<Services> m_services;
    std::unique_ptr<KeptPorts> m_keptPorts;
};

} // namespace practice
