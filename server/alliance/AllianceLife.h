#pragma once

namespace practice {

class PlayerState;
class RealmState;

// What the server does in alliances by itself: it leads some of them, and its invented players live there as members.
void beginAlliances(RealmState& realm, int now);
void liveInAlliances(RealmState& realm, int now);
int nextInAlliances(const RealmState& realm);
// Lets the player join the alliance that the accounts admiral, captain and skipper share, if he plays one of them.
void beginInAlliance(PlayerState& player, int now);

} // namespace practice
