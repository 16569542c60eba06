#pragma once

#include "server/PlayerState.h"
#include "server/Realm.h"
#include "server/RealmState.h"
#include "server/net/Faults.h"
#include "server/net/Session.h"
#include "server/net/UpdateFolder.h"

#include <array>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace practice {

// Whom an account plays on one server.
struct Role {
    std::size_t realm = 0;
    PlayerState state;
};

// What the player has to answer before the server takes him for no program.
struct Verification {
    int answers = 0; // in a row; 0 where none are wanted
    int seconds = 30; // for each
};

// A code that was sent to the address of an account.
struct MailedCode {
    std::string code; // empty once it was used up
    int triesLeft = 0;
    int sentAt = 0;
    int day = 0; // that the next one belongs to
    int sentToday = 0;
    std::string lastOrder; // the code that has last set a password, with that password
};

// A device can come back by its id, without the password.
struct Login {
    std::string id;
    std::string device;
};

struct Account {
    std::string name; // a guest's begins with "guest"
    std::string secret; // what its credential ends with
    std::string device; // where it was last played
    std::map<int, Role> roles; // by id
    std::map<std::size_t, int> chosen; // the role that is played, by server
    bool isUnlocked = false; // for another address
    Verification verification;
    MailedCode mail;
    std::vector<Login> logins; // the oldest first
    std::weak_ptr<Session> session; // where it is played
    int seenAt = 0; // when it last was; only of guests without a name
};

// What the server remembers. Tests change it from their own thread, so whoever uses it holds the mutex.
struct World {
    std::mutex mutex;
    std::map<std::string, Account> accounts; // by the name that they log in with
    static constexpr int firstRoleId = 1001;
    int lastRoleId = firstRoleId - 1;
    std::array<std::map<int, Role>, realmCount> strangers; // by cell: invented players whom nobody has met yet
    // Shared with their players
    std::array<std::shared_ptr<RealmState>, realmCount> realms { std::make_shared<RealmState>(*this, 0),
        std::make_shared<RealmState>(*this, 1) };
    std::multimap<std::string, int> bannedDevices; // until the server ends; each with the role that was banned there
    bool isKept = false; // in a file
    std::vector<int> newGuests; // when they have come, within a minute
    bool isTeaching = false; // new guests begin with the tutorial
    float wantedVersion = 0; // of clients
    std::string clientAddress; // where they find it
    UpdateFolder files;
    bool isUpdateMandatory = false;
    std::string bulletin; // the address of its page; none without it
    Faults faults; // of the game server
    int faultyPort = 0; // where they happen; 0 for everywhere
    Faults httpFaults;
};

} // namespace practice
