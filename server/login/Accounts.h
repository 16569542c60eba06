#pragma once

#include "server/World.h"

namespace practice {

inline constexpr const char* guestMark = "@uid@";
inline constexpr const char* socialMark = "@facebook@";

inline constexpr const char* gameMasterLogin = "gamemaster"; // the host's, who appoints him later perhaps

inline bool isGuest(const std::string& loginName)
{
    return loginName.find(guestMark) != std::string::npos && !loginName.starts_with(socialMark);
}
inline std::string guestOf(const std::string& device) { return std::string(guestMark) + "|" + device; }

// Of login names, devices and secrets: anybody can send some, and the server keeps them.
inline constexpr std::size_t longestCredential = 254; // bytes

PlayerState& addRole(World& world, Account& account, std::size_t realm, const std::string& name, PlayerState state);
// Whom the account plays on that server; null where it has nobody there.
PlayerState* roleOn(Account& account, std::size_t realm);

// Sends whoever plays him all that has changed.
void tellNews(Session& session, PlayerState& player, int now);

// An account is played in one place: whoever plays it elsewhere is told.
void enter(Account& account, const std::shared_ptr<Session>& session);

// People write their addresses as they like: this is how that account is kept.
std::string keptLoginName(const World& world, const std::string& typed);

// These keep an account's roles and whoever plays it. False where the new name is too long, somebody else's or the game master's.
bool renameAccount(World& world, std::string loginName, const std::string& newName, const std::string& secret);
// An account that has a role on none of the same servers takes over all roles of the other, which is then gone.
bool joinAccounts(World& world, const std::string& loginName, const std::string& other);
// Its players take along what they have at sea.
void giveUpAccount(World& world, const std::string& loginName, int now);

void addLogin(Account& account, const Login& login);
// Whoever has logged in has to do so again, but for the login with that id.
void endLogins(Account& account, const std::string& spared);
// All of them, and whoever plays: his line is cut, but for that of whoever asks for this, who still waits for the answer.
void logOut(World& world, const std::string& loginName, const Session* asker = nullptr);

// Anybody can be as many guests as he likes. Refuses one where too many have come.
void checkNewGuest(World& world, int now);
// Who never took a name: soon if their tutorial would begin anew, others after a month away
void giveUpLostGuests(World& world, int now);

// As the game's push port reads it, without its type, and as the answer to a report.
void writeVerification(const Verification& verification, client::IoBuffer& buffer);
client::IoBuffer verificationDemand(const Verification& verification);

// Whose password can be forgotten: guests and players of a social network have none.
bool hasPassword(const std::string& loginName);
// The server's output shows the code. False where the account has had all of the day's.
bool mailCode(Account& account, const std::string& address);
// Good for one right answer. The tries that are left, or -1 where the code is right.
int checkCode(Account& account, const std::string& code);
// With such a code, and the same answer.
int setPassword(Account& account, const std::string& secret, const std::string& code);

// By another commander on that server, in whatever letters
bool isNameTaken(const World& world, std::size_t realm, const std::string& name, int ownId = 0);
// Refuses one that nobody sees, or that would spoil the line it stands in, the host's terminal included.
void checkReadable(const std::string& name);
// Refuses a name that this player can't take.
void checkNewName(const World& world, std::size_t realm, const std::string& name, const PlayerState* player);

} // namespace practice
