#pragma once

#include "server/World.h"

namespace practice {

inline constexpr const char* guestMark = "@uid@";
inline constexpr const char* socialMark = "@facebook@";

// The login name of the host's game master; players can't take it, also while there is no game master.
inline constexpr const char* gameMasterLogin = "gamemaster";

inline bool isGuest(const std::string& loginName)
{
    return loginName.find(guestMark) != std::string::npos && !loginName.starts_with(socialMark);
}
inline std::string guestOf(const std::string& device) { return std::string(guestMark) + "|" + device; }

// The longest login name, device or secret that the server takes: anybody can send some, and the server keeps them.
inline constexpr std::size_t longestCredential = 254; // bytes

PlayerState& addRole(World& world, Account& account, std::size_t realm, const std::string& name, PlayerState state);
// Returns the player that the account has on this game server; null where it has none.
PlayerState* roleOn(Account& account, std::size_t realm);

// Sends all that has changed for the player to the connection that plays him.
void tellNews(Session& session, PlayerState& player, int now);

// Lets a connection play the account. If another connection has played it before, that one hears so, and loses the
// account.
void enter(Account& account, const std::shared_ptr<Session>& session);

// Returns the account's login name for one typed in large or small letters; the typed one if there is no such account.
std::string keptLoginName(const World& world, const std::string& typed);

// Gives the account another login name and secret. Its players and its connection stay. Returns false where one of
// them is too long, or the name belongs to somebody else or to the game master.
bool renameAccount(World& world, std::string loginName, const std::string& newName, const std::string& secret);
// Moves all players of the other account into this one, and deletes the other account. Returns false where both have a
// player on the same game server.
bool joinAccounts(World& world, const std::string& loginName, const std::string& other);
// Deletes the account with its players, also their fleets at sea.
void giveUpAccount(World& world, const std::string& loginName, int now);

void addLogin(Account& account, const Login& login);
// Ends all logins of the account but the one with this id.
void endLogins(Account& account, const std::string& spared);
// Ends all logins of the account, and closes the connection that plays it. The asker's own connection stays open, since
// it still waits for the answer.
void logOut(World& world, const std::string& loginName, const Session* asker = nullptr);

// Refuses a new guest where too many have come within a minute, since anybody can be any number of guests.
void checkNewGuest(World& world, int now);
// Deletes accounts without a password whose players never chose a name or paid: soon where the tutorial would begin
// anew for them, others after a month away.
void giveUpLostGuests(World& world, int now);

// A verification tests whether a player is a program. The first function writes it as the game reads it in a push and in
// an answer; the second one makes the push.
void writeVerification(const Verification& verification, client::IoBuffer& buffer);
client::IoBuffer verificationDemand(const Verification& verification);

// Whether the account has a password that a player can forget. Guests and players of a social network have none.
bool hasPassword(const std::string& loginName);
// Writes a new code to the server's output in place of a mail; for 30 seconds after a code, that one stays. Returns false if the account
// has had all of the day's codes.
bool mailCode(Account& account, const std::string& address);
// Compares the code with the mailed one, which is good for one right answer. Returns -1 where the code is right, else
// how many tries are left.
int checkCode(Account& account, const std::string& code);
// Sets the password if the code is right. Returns the same numbers as checkCode().
int setPassword(Account& account, const std::string& secret, const std::string& code);

// Whether another player on this game server has the name, in large or small letters.
bool isNameTaken(const World& world, std::size_t realm, const std::string& name, int ownId = 0);
// Refuses a name that nobody could see, or that would spoil the line in which it stands, also in the host's terminal.
void checkReadable(const std::string& name);
void checkNewName(const World& world, std::size_t realm, const std::string& name, const PlayerState* player);

} // namespace practice
