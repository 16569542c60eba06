#pragma once

namespace practice {

class PlayerState;
class RealmState;

// What the server does in alliances by itself: it leads some, and its invented players are members like others.
void beginAlliances(RealmState& realm, int now);
void liveInAlliances(RealmState& realm, int now);
int nextInAlliances(const RealmState& realm);
// Three of the server's own accounts share one.
void beginInAlliance(PlayerState& player, int now);

} // namespace practice
