#pragma once

#include "client/IoBuffer.h"
#include "common/SocialTerms.h"

#include <cstddef>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

class PlayerState;

// An invitation that waits for an answer, or the news that a friendship has begun, was declined or has ended
struct FriendEventState {
    using enum FriendEventType::Type;

    int id = 0;
    int type = 0;
    int from = 0; // the id of the player who has invited, accepted, declined or parted
    int at = 0;
};

// A friend's request for help: with a building, with an order or against a boss
struct HelpState {
    using enum HelpType::Type;

    bool isAboutSame(const HelpState& other) const
    {
        return from == other.from && type == other.type && (type == helpWithBoss ? sid == other.sid : site == other.site);
    }

    int from = 0;
    int type = 0;
    int sid = 0; // sid of the building or of what it produces; for a boss, its id
    int site = 0; // the building's site; for a boss, its level
    int endsAt = 0;
};

struct FriendsState {
    using Owner = PlayerState;
    std::set<int> friends;
    std::set<int> blocked;
    std::vector<FriendEventState> events;
    int lastEvent = 0;
    std::vector<HelpState> requests;
    std::map<int, int> answers; // by the id of the invited player whom the server plays: when he answers
    int visitAt = 0; // when a player whom the server plays next asks for help or friendship
    int power = 0; // hearts that friends' greetings have brought, which pay for prizes
    int day = 0; // the day for which `sentTo` and `taken` count
    std::set<int> sentTo;
    std::set<int> waiting; // ids of the friends whose greetings the player can still take
    int taken = 0;

    // Changes of which the server hasn't told the game yet
    bool hasNewFriends = false;
    bool hasNewEvents = false;
    std::vector<HelpState> newRequests;
};

// Writes friends, blocked players and events in the order in which the game reads them when it logs in.
void writeAllFriends(const PlayerState& player, client::IoBuffer& buffer);
// Asks the player's friends to shorten the building's work; with `withOrder`, its production. Returns whether the
// server plays one of the friends.
bool askFriends(PlayerState& player, int site, bool withOrder);
void askFriendsForBoss(const PlayerState& player, const HelpState& request);
void dropBossRequest(PlayerState& player, int boss);
// The name of a friend whom the server plays; empty where there is none.
std::string helpingFriend(const PlayerState& player);
bool hasBlocked(const PlayerState& player, const PlayerState& other);
// Refuses what the sender wants to tell the receiver if either has blocked the other.
void checkWelcome(const PlayerState& sender, const PlayerState& receiver);
void befriend(PlayerState& player, PlayerState& other);

} // namespace practice
