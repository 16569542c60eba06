#pragma once

#include "server/alliance/AllianceNews.h"
#include "server/alliance/AllianceState.h"

// What happens in alliances, whether a player's request or the server itself causes it. These functions also tell
// everybody concerned.

namespace practice {

// What an alliance begins with. The leader is a player's id; 0 if the server founds the alliance without a leader.
struct NewAlliance {
    std::string name;
    std::array<int, 3> banner {};
    int leader = 0;
};
AllianceState& found(RealmState& realm, const NewAlliance& wish, int now);
void ask(RealmState& realm, AllianceState& alliance, const PlayerState& player, int now); // notes that the player asks to join
// Whether the alliance's rules let the player join without an officer's consent.
bool isWelcome(const AllianceState& alliance, const PlayerState& player);
// Makes the player a member, and adds the event to the alliance's log. If the event has a time, the log shows that time,
// and nobody greets the player.
void join(RealmState& realm, AllianceState& alliance, const PlayerState& player, AllianceEventState event, int now);
// Takes in a player who has asked to join. `by` is the officer who accepts him; empty if the rules let him in.
void accept(RealmState& realm, AllianceState& alliance, const PlayerState& player, const std::string& by, int now);
void withdraw(RealmState& realm, AllianceState& alliance, int playerId, int now); // the player takes back his request
void turnAway(RealmState& realm, AllianceState& alliance, int playerId, int now); // an officer refuses the player's request
// Invites the player, or takes him in at once if he has asked to join.
void invite(RealmState& realm, AllianceState& alliance, const PlayerState& player, const std::string& by, int now);
bool isInvited(const RealmState& realm, int playerId);
void appoint(RealmState& realm, AllianceState& alliance, MemberState& member, int office, int now);
void addExp(RealmState& realm, AllianceState& alliance, int exp, int now);
void addSkillExp(RealmState& realm, AllianceState& alliance, int sid, int exp, int now);
// Adds a member's points to his own counters and to those of his alliance.
void countPoints(RealmState& realm, AllianceState& alliance, int playerId, int points, int now);

bool isRedEnvelope(const Template& prop);
// Takes the player's share out of the open red envelope. Returns the gems in it; 0 if there is no share for him.
int takeShare(RealmState& realm, AllianceState& alliance, int playerId, int now);

// Tells the members of the player's alliance, and officers of alliances that he has asked to join.
void tellNewName(RealmState& realm, const PlayerState& player, int now);

// The levels of the player's own skills and of his alliance's, by sid.
std::map<int, int> skillsFor(const PlayerState& player);

std::string nameOf(const RealmState& realm, int playerId);

struct Notice {
    std::string title;
    std::string text;
};
void mail(RealmState& realm, int playerId, const Notice& notice, int now);
// Mails a notice to a player who isn't online. A player who is online hears of the matter from his game.
void mailAbsent(RealmState& realm, int playerId, const Notice& notice, int now);

// The members who aren't invented by the server: only they read mails.
std::vector<PlayerState*> readersOf(RealmState& realm, const AllianceState& alliance);

} // namespace practice
