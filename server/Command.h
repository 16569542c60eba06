#pragma once

#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "server/World.h"

#include <compare>
#include <map>
#include <set>
#include <stdexcept>
#include <vector>

namespace practice {

struct Area;

// A command throws this to refuse a request. The text is the answer, as a rule the key of a translation.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// One request from one connection
struct CommandRequest {
    World& world;
    const std::shared_ptr<Session>& session;
    client::IoBuffer& body; // what follows the command byte
    client::IoBuffer& reply; // what the command answers; the status goes before it

    // The account that has sent the request. Throws where nobody has logged in.
    Account& account() const
    {
        if (!session->account)
            throw Refusal("not_logged_in");
        return *session->account;
    }
    // The name with which the player logs in
    const std::string& loginName() const;
    // The player who has sent the request, brought up to date
    PlayerState& player() const;
    RealmState& realm() const { return *world.realms[session->realm]; }
    // Gives the player rewards, and lists them in the answer.
    void award(const std::vector<RewardState>& rewards) const;

    // The player has been brought up to date: once, so that nothing changes while a command works with him.
    mutable bool isSettled = false;
    // The answer waits until the players are saved, since the device then takes over a new password or forgets a purchase.
    bool waitsForSave = false;
};

// A server port, and the command byte where several commands share the port: { ServerPort::task, TaskRequest::Accept }.
// Where two commands share that byte, too, the next byte follows: { ServerPort::activity, ActivityRequest::AboutSeaDays,
// ActivityRequest::ClaimDay }. The command reads that next byte itself.
struct CommandKey {
    static constexpr int none = -1;

    int serverPort;
    int command = none;
    int next = none;
    auto operator<=>(const CommandKey&) const = default;
};

// Reads what a player has written into a field for so many letters. The game itself sends somewhat longer texts now and
// then, so only much longer ones are cut.
std::string readText(client::IoBuffer& request, std::size_t letters);

// Notes that the player takes this reward. Refuses the request if he has taken it before.
void takeOnce(std::set<int>& taken, int reward);

inline constexpr std::size_t lettersOfName = 15, lettersOfBookmark = 40;

using Commands = std::map<CommandKey, void (*)(CommandRequest&)>;

// Joins the commands of these areas. Throws where two areas answer the same request.
Commands joined(const std::vector<const Area*>& areas);
const Commands& everyCommand();

int byteOf(const client::IoBuffer& request, std::size_t place); // a byte of the request; CommandKey::none behind its end
using Command = void (*)(CommandRequest&);
// Finds the command for a request, and reads the command byte where the command has one. Returns null where there is no
// such command.
Command commandFor(const Commands& commands, int serverPort, client::IoBuffer& request);

} // namespace practice
