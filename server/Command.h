#pragma once

#include "client/IoBuffer.h"
#include "common/ServerPort.h"
#include "server/World.h"

#include <compare>
#include <map>
#include <stdexcept>
#include <vector>

namespace practice {

// The request is answered with this text, as a rule a key of the game's translations.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// One request of one connection.
struct Visit {
    World& world;
    const std::shared_ptr<Session>& session;
    client::IoBuffer& request; // from behind the command byte
    client::IoBuffer& reply; // what follows the status

    // Whoever asks; refuses those who haven't logged in.
    Account& account() const
    {
        if (!session->account)
            throw Refusal("not_logged_in");
        return *session->account;
    }
    // By which he logs in.
    const std::string& loginName() const;
    // Whom he plays here, as he is now.
    PlayerState& player() const;
    RealmState& realm() const { return *world.realms[session->realm]; }

    // What is due has been worked out: once, so that nothing moves while a command looks at it
    mutable bool isSettled = false;
    // The device relies on the answer, also where the server is killed right after it.
    bool waitsForSave = false;
};

// The server port, and the command byte where the port is shared by several commands: { ServerPort::player, 33 }.
// Where two things share that, too, the byte that follows, which the command still reads itself: { ServerPort::player, 20, 9 }.
struct CommandKey {
    static constexpr int none = -1;

    int serverPort;
    int command = none;
    int next = none;
    auto operator<=>(const CommandKey&) const = default;
};

// What a player has written into a form that takes so many letters. The game itself fills in longer ones now and then; what is
// much longer is cut.
std::string readText(client::IoBuffer& request, std::size_t letters);

inline constexpr std::size_t lettersOfName = 15, lettersOfBookmark = 40;

using Commands = std::map<CommandKey, void (*)(Visit&)>;

// All tables as one. Throws where two of them answer the same request.
Commands joined(const std::vector<const Commands*>& tables);
// What the server answers
const Commands& everyCommand();

int byteOf(const client::IoBuffer& request, std::size_t place); // CommandKey::none behind its end
using Command = void (*)(Visit&);
// What answers this request; null where nothing does. The command byte is taken off it where there is one.
Command commandFor(const Commands& commands, int serverPort, client::IoBuffer& request);

// One table a feature. Areas have theirs in their folders.
extern const Commands loginCommands;
extern const Commands accountCommands;
extern const Commands roleCommands;
extern const Commands mainCommands;
extern const Commands buildingCommands;
extern const Commands labCommands;
extern const Commands settingsCommands;
extern const Commands taskCommands;
extern const Commands fleetCommands;
extern const Commands campaignCommands;
extern const Commands equipmentCommands;
extern const Commands mailCommands;
extern const Commands updateCommands;
extern const Commands shopCommands;
extern const Commands paymentCommands;
extern const Commands mapCommands;
extern const Commands testCommands;
inline constexpr const Commands* allCommands[] = {
    &loginCommands, //
    &accountCommands, //
    &roleCommands, //
    &mainCommands, //
    &buildingCommands, //
    &labCommands, //
    &settingsCommands, //
    &taskCommands, //
    &fleetCommands, //
    &campaignCommands, //
    &equipmentCommands, //
    &mailCommands, //
    &updateCommands, //
    &shopCommands, //
    &paymentCommands, //
    &mapCommands, //
    &testCommands, //
};

} // namespace practice
