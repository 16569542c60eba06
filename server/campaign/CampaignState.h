#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

class PlayerState;

// What the player has reached against one convoy that carries equipment
struct ArmsConvoyState {
    int stars = 0;
    int fights = 0; // how often the player has fought the convoy today
    int resets = 0;
};

// How far a player has come in the campaign, the rift and the ruins, and against the arms convoys
struct CampaignState {
    using Owner = PlayerState;

    int starsOf(int point) const; // the stars that the player has won at a point of the campaign, the rift or the ruins
    // Both count the campaign alone, without the rift and the ruins.
    int battlesWon() const; // points where the player has won
    int starsWon() const;
    void startDay(); // the player can fight in the rift and against the convoys again

    int currentPoint = 0; // the point of the campaign that the player fights next
    std::map<int, int> stars; // the stars at a chapter's points, two bits for each point. The rift and the ruins are among the chapters.
    std::map<int, int> chests;
    std::map<int, int> beatenPoints; // a bit for each point of the rift and the ruins that the player has beaten, by chapter
    int riftResets = 0; // how often the player has begun the rift anew today
    std::map<int, ArmsConvoyState> armsConvoys;
    int ruinsEndAt = 0; // when the ruins begin anew
    int ruinsSeed = 0; // decides which enemies hold the ruins in this period
    std::map<int, int> ruinsChests; // by chapter: 1 where the chest can be opened, 2 where the player has opened it
    std::map<int, std::vector<FleetState>> ruinsFleets; // the three fleets that the player last sent to the ruins, by number
    std::map<int, int> chapterBuffs;
};

// Wins all points that need a lower level than the player's, with all stars, and gives the bonuses for these stars.
void winCampaign(PlayerState& player);
// Once the ruins' period is over, other enemies hold them, and the player begins there anew.
void renewRuins(PlayerState& player, int now);

} // namespace practice
