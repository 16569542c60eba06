#pragma once

#include "server/Faults.h"
#include "server/UpdateFolder.h"

#include <map>
#include <mutex>
#include <string>

namespace practice {

struct Account {
    std::string secret; // what its credential ends with
    int playerId = 0;
};

// What the server remembers. Tests change it from their own thread, so whoever uses it holds the mutex.
struct World {
    std::mutex mutex;
    std::map<std::string, Account> accounts;
    int lastPlayerId = 1000;
    UpdateFolder files;
    Faults faults;
};

} // namespace practice
