#pragma once

#include "server/Faults.h"
#include "server/Session.h"
#include "server/UpdateFolder.h"

#include <map>
#include <memory>
#include <mutex>
#include <string>

namespace practice {

struct Account {
    std::string name;
    std::string secret; // what its credential ends with
    int playerId = 0;
    std::weak_ptr<Session> session; // where it is played
};

// What the server remembers. Tests change it from their own thread, so whoever uses it holds the mutex.
struct World {
    std::mutex mutex;
    std::map<std::string, Account> accounts; // by the name that they log in with
    int lastPlayerId = 1000;
    UpdateFolder files;
    bool isUpdateMandatory = false;
    std::string bulletin; // the address of its page; none without it
    Faults faults; // of the game server
    Faults httpFaults;
};

} // namespace practice
