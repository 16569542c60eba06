#pragma once

namespace practice {

class PlayerState;
class RealmState;

// Gives two islands to alliances that the server leads.
void beginOnIslands(RealmState& realm, int now);
void liveOnIslands(RealmState& realm, int now);
int nextOnIslands(const RealmState& realm);
// Members whom the server plays give the new player's alliance its first ships.
void beginWithFleet(PlayerState& player, int now);
// Gives the player the service that his alliance's island brings, or ends it when the island is lost.
void followIsland(PlayerState& player, int now);

} // namespace practice
