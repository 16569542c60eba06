#pragma once

#include "client/IoBuffer.h"
#include "server/World.h"

#include <map>
#include <stdexcept>

namespace practice {

// One request of one connection.
struct Visit {
    World& world;
    int& seed; // the connection's; for its credential
    client::IoBuffer& request;
    client::IoBuffer& reply;
};

// The request is answered with this text, as a rule a key of the game's translations.
struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// By server port
using Commands = std::map<int, void (*)(Visit&)>;

// One table a feature
extern const Commands loginCommands;
extern const Commands updateCommands;
extern const Commands testCommands;

} // namespace practice
