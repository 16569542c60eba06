#pragma once

namespace practice {

class PlayerState;
class RealmState;

// What the server's own members and alliances do in the battle over the islands
void beginOnIslands(RealmState& realm, int now);
void liveOnIslands(RealmState& realm, int now);
int nextOnIslands(const RealmState& realm);
// His alliance has ships as he comes.
void beginWithFleet(PlayerState& player, int now);
// What the island of his alliance brings a player
void followIsland(PlayerState& player, int now);

} // namespace practice
