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
    // 0 stands for any free port.
    std::array<int, realmCount> gamePorts {};
    int centrePort = 0;
    int updatePort = 0;
    std::string files; // the folder with the files that updates bring; empty: there are no updates
    bool hasStrangers = false; // some 300 invented players live on each game server
    std::string players; // the folder in which the server keeps its players; empty: it forgets them when it ends
};

// All services of the practice server. They listen on loopback, and work on a thread of their own.
class PracticeServer {
public:
    // Throws a std::exception where a port is taken, or the file of players can't be opened.
    explicit PracticeServer(Options options = {});
    ~PracticeServer();

    // Ends all connections and logins. start() opens the same ports again, with the same players, and reads all files
    // anew.
    void stop();
    void start();

    std::string gameAddress(std::size_t realm = 0) const;
    std::string centreAddress() const;
    int updatePort() const { return m_options.updatePort; }

    // Adds an account with these roles on the first game server. Changes nothing where the account exists; the second form
    // then returns false. It also tells how the roles begin; as a rule they have played for some days.
    void addAccount(const std::string& name, const std::string& password, const std::vector<std::string>& roles = { "Anna" });
    bool addAccount(
        const std::string& name, const std::string& password, const std::vector<std::string>& roles, PlayerState (*begin)(int now));
    // Adds players whom the server plays while nobody else does. Their account's name is also its password.
    void addNeighbour(const std::string& account, const std::vector<std::string>& roles, PlayerState (*begin)(int now));
    // Makes the account's players game masters, who can silence and ban others, and sets its password. No file keeps
    // that right.
    void appointGameMaster(const std::string& account, const std::string& password);
    // The code that was last sent to the account's address
    std::string mailedCode(const std::string& account) const;
    // Clients of an older version hear that they have to load a new one from this address.
    void setWantedVersion(float version, const std::string& clientAddress);
    // The account's player has to prove that he is no program.
    void suspect(const std::string& account);
    // Changes the state of the account's first role.
    void edit(const std::string& account, const std::function<void(PlayerState&)>& change);
    // Sends a push to the handler of this client port. Returns false where nobody has logged in with the account.
    bool push(const std::string& account, int clientPort, const client::IoBuffer& payload);
    void setBulletin(const std::string& address);
    // New guests begin with the tutorial; otherwise they begin in the port.
    void setTeaching(bool isTeaching);
    void setUpdateMandatory(bool isMandatory);

    // The next requests to the game servers go wrong. With a port, only requests to this server port do.
    void misbehave(Fault fault, int times = 1, int serverPort = 0);
    std::size_t countFaultsLeft() const;
    // The next requests to the game centre and the update service go wrong.
    void misbehaveOverHttp(Fault fault, int times = 1);
    // Forgets the faults that haven't happened yet.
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
