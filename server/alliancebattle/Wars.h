#pragma once

#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/sea/Battle.h"

// Wars between alliances: one declares it, the other agrees, and after a while their members' battles count.

namespace practice {

struct MailState;

constexpr int timeToAnswer = 600; // seconds; short, so that the whole war is over within the hour

bool areAtWar(const RealmState& realm, int alliance, int other); // true as soon as one alliance has declared war on the other
// If a player leads the defender, he gets the declaration by mail and answers it.
void declareWar(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, int now);
// The alliance that declares war; null if it no longer exists.
const AllianceState* whoDeclares(const RealmState& realm, const MailState& declaration);
// Mails the new leader the declarations of war that the leader before him hasn't answered.
void askNewLeader(RealmState& realm, const AllianceState& alliance, int leaderId, int now);
// Begins the war if the defender accepts it. Otherwise the player who has paid for the declaration gets his gems back.
void answerWar(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, bool isAccepted, int now);
// Ends all wars of an alliance that is being dissolved: its opponents are told, and declarations against it are paid back.
void giveUpWars(RealmState& realm, const AllianceState& alliance, int now);
// Counts a battle between two players if their alliances are fighting a war.
void countInWar(RealmState& realm, const PlayerState& attacker, const PlayerState& defender, const Battle& battle, int now);

void writeWars(client::IoBuffer& buffer, const RealmState& realm, const AllianceState& alliance, int now);
void tellWars(RealmState& realm, const AllianceState& alliance, int now); // sends the alliance's members its wars anew

void liveInWars(RealmState& realm, int now);
int nextInWars(const RealmState& realm);

} // namespace practice
