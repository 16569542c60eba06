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

// A player on one game server, who belongs to an account
struct Role {
    std::size_t realm = 0;
    PlayerState state;
};

// What a player has to answer before the server believes that he is no program
struct Verification {
    int answers = 0; // how many right answers in a row the player has to give; 0: the server doesn't suspect him
    int seconds = 30; // seconds that the player has for each answer
};

// The code that was last sent to the address of an account
struct MailedCode {
    std::string code; // empty: no code is valid
    int triesLeft = 0;
    int sentAt = 0;
    int day = 0; // the day to which sentToday belongs
    int sentToday = 0;
    std::string lastOrder; // the last code that has set a password, together with that password
};

// A login that its device can renew by the login's id, without the password.
struct Login {
    std::string id;
    std::string device;
};

struct Account {
    std::string name; // the name of a guest begins with "guest"
    std::string secret; // digest of the account's password
    std::string device; // the device that last played the account
    std::map<int, Role> roles; // the account's players by their ids
    std::map<std::size_t, int> chosen; // the id of the role that is played on each game server
    bool isUnlocked = false; // the player may bind the account to another address
    Verification verification;
    MailedCode mail;
    std::vector<Login> logins; // the oldest login first
    std::weak_ptr<Session> session; // the connection on which the account is played now
    int seenAt = 0; // when the account was last played; only for guests who haven't named their player yet
};

// Everything that the server remembers. Tests change it from their own thread, so lock the mutex before you use it.
struct World {
    std::mutex mutex;
    std::map<std::string, Account> accounts; // by the name with which players log in
    static constexpr int firstRoleId = 1001;
    int lastRoleId = firstRoleId - 1;
    std::array<std::map<int, Role>, realmCount> strangers; // invented players whom nobody has met yet, by their place on the map
    // What the players of each game server share. Each of these players holds it, too.
    std::array<std::shared_ptr<RealmState>, realmCount> realms { std::make_shared<RealmState>(*this, 0),
        std::make_shared<RealmState>(*this, 1) };
    // Devices of banned players, with the id of the banned role; forgotten when the server ends.
    std::multimap<std::string, int> bannedDevices;
    bool isKept = false; // a file keeps the players
    std::vector<int> newGuests; // when guests have come during the last minute
    bool isTeaching = false; // new guests begin with the tutorial
    float wantedVersion = 0;
    std::string clientAddress; // where clients find the wanted version
    UpdateFolder files;
    bool isUpdateMandatory = false;
    std::string bulletin; // the address of the bulletin's page; empty: there is no bulletin
    Faults faults; // faults for the next requests to the game servers
    int faultyPort = 0; // the ServerPort whose requests go wrong; 0: all of them
    Faults httpFaults;

    // Visits all players of one game server who have an account.
    template <class Visit> void eachPlayer(std::size_t realm, Visit visit)
    {
        for (auto& [name, account] : accounts)
            for (auto& [id, role] : account.roles)
                if (role.realm == realm)
                    visit(role.state);
    }
};

} // namespace practice
