#pragma once

#include "server/alliance/AllianceNews.h"

// What players do in alliances, whether a request or the server itself moves them. All who it concerns are told.

namespace practice {

// By a player, or by the server where there is none
struct NewAlliance {
    std::string name;
    std::array<int, 3> banner {};
    int leader = 0;
};
AllianceState& found(RealmState& realm, const NewAlliance& wish, int now);
void ask(RealmState& realm, AllianceState& alliance, const PlayerState& player, int now); // to join
bool isWelcome(const AllianceState& alliance, const PlayerState& player); // without being asked about
// The events are those of the log. One with a time is about somebody who came then.
void join(RealmState& realm, AllianceState& alliance, const PlayerState& player, AllianceEventState event, int now);
// Who has asked, by nobody where he is welcome
void accept(RealmState& realm, AllianceState& alliance, const PlayerState& player, const std::string& by, int now);
void withdraw(RealmState& realm, AllianceState& alliance, int playerId, int now); // his request
void turnAway(RealmState& realm, AllianceState& alliance, int playerId, int now); // him who asks
void invite(RealmState& realm, AllianceState& alliance, const PlayerState& player, const std::string& by, int now);
bool isInvited(const RealmState& realm, int playerId);
void appoint(RealmState& realm, AllianceState& alliance, MemberState& member, int office, int now);
void addExp(RealmState& realm, AllianceState& alliance, int exp, int now);
void addSkillExp(RealmState& realm, AllianceState& alliance, int sid, int exp, int now);
// Counts what a member has given, for himself and for his alliance.
void countPoints(RealmState& realm, AllianceState& alliance, int playerId, int points, int now);

bool isRedEnvelope(const Template& prop);
// Of the red envelope that is open. Returns the gems in it, 0 where there is nothing for him.
int takeShare(RealmState& realm, AllianceState& alliance, int playerId, int now);

// To members, and where he has asked to join
void tellNewName(RealmState& realm, const PlayerState& player, int now);

// What helps a player, his own skills and those of his alliance: levels by sid
std::map<int, int> skillsFor(const PlayerState& player);

std::string nameOf(const RealmState& realm, int playerId);

struct Notice {
    std::string title;
    std::string text;
};
void mail(RealmState& realm, int playerId, const Notice& notice, int now);
// Who plays just now is told by his game. All others find it among their mails.
void mailAbsent(RealmState& realm, int playerId, const Notice& notice, int now);

// The members who are played: only they read mails.
std::vector<PlayerState*> readersOf(RealmState& realm, const AllianceState& alliance);

} // namespace practice
