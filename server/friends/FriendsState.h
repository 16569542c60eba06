#pragma once

#include "client/IoBuffer.h"

#include <cstddef>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
extern const Area friendsArea;

// An invitation that waits, or what has become of a friendship
struct FriendEventState {
    enum Type { Invitation = 1, Accepted, Declined, Parted };

    int id = 0;
    int type = 0;
    int from = 0; // a player's id, as everywhere here
    int at = 0;
};

// A friend's job that the player can shorten
struct HelpState {
    enum Type { Building = 1, Production, Boss };

    bool isAboutSame(const HelpState& other) const
    {
        return from == other.from && type == other.type && (type == Boss ? sid == other.sid : site == other.site);
    }

    int from = 0;
    int type = 0;
    int sid = 0; // of what is built or made; the boss's id
    int site = 0; // the boss's level
    int endsAt = 0;
};

struct FriendsState {
    std::set<int> friends;
    std::set<int> blocked;
    std::vector<FriendEventState> events;
    int lastEvent = 0;
    std::vector<HelpState> requests;
    std::map<int, int> answers; // when those whom the server plays answer an invitation
    int visitAt = 0; // when one of those next wants something
    int power = 0;
    int day = 0; // of what follows
    std::set<int> sentTo;
    std::set<int> waiting; // whose power the player can take
    int taken = 0;

    // What the game wasn't told yet
    bool hasNewFriends = false;
    bool hasNewEvents = false;
    std::vector<HelpState> newRequests;
};

// As the game reads them when it logs in
void writeAllFriends(const PlayerState& player, client::IoBuffer& buffer);
// The player's friends can shorten what goes on there. Returns whether one does so whom the server plays.
bool askFriends(PlayerState& player, int site, bool withOrder);
// The same for a boss
void askFriendsForBoss(const PlayerState& player, const HelpState& request);
void dropBossRequest(PlayerState& player, int boss);
// One of those
std::string helpingFriend(const PlayerState& player);
bool hasBlocked(const PlayerState& player, const PlayerState& other);
// Refuses what one wants to tell the other, where either has blocked the other.
void checkWelcome(const PlayerState& sender, const PlayerState& receiver);
// Both ways
void befriend(PlayerState& player, PlayerState& other);

} // namespace practice
