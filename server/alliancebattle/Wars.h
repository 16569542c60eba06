#pragma once

#include "server/RealmState.h"
#include "server/sea/Battle.h"

// Wars between alliances: one declares it, the other agrees, and after a while their members' battles count.

namespace practice {

constexpr int timeToAnswer = 600; // seconds, as all of a war is over within the hour

bool areAtWar(const RealmState& realm, int alliance, int other); // declared or not yet over
// The other leader is asked, and learns it by mail where he is a player.
void declareWar(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, int now);
const AllianceState* whoDeclares(const RealmState& realm, const MailState& declaration); // null once it is gone
// Whoever leads an alliance from now on answers what the leader before him hasn't.
void askNewLeader(RealmState& realm, const AllianceState& alliance, int leaderId, int now);
// Who has declared it gets his gems back where he is refused.
void answerWar(RealmState& realm, const AllianceState& attacker, const AllianceState& defender, bool isAccepted, int now);
// An alliance dissolves. Whoever has declared war on it gets his gems back, and whoever fights it is told that it's over.
void giveUpWars(RealmState& realm, const AllianceState& alliance, int now);
// A battle of two players, which counts where their alliances are fighting
void countInWar(RealmState& realm, const PlayerState& attacker, const PlayerState& defender, const Battle& battle, int now);

void writeWars(client::IoBuffer& buffer, const RealmState& realm, const AllianceState& alliance, int now);

void liveInWars(RealmState& realm, int now);
int nextInWars(const RealmState& realm);

} // namespace practice
