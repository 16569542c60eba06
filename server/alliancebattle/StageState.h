#pragma once

#include <set>
#include <string>
#include <vector>

namespace practice {

struct StageFightState {
    std::string player;
    int at = 0;
    int sunk = 0;
    bool isLast = false; // the fight sank the stage's last ship
};

// A stage that the members of an alliance fight down together
struct StageState {
    std::vector<int> left; // ships left in each squadron
    std::vector<StageFightState> fights; // the newest first
    std::set<int> chests; // ids of the players who haven't opened their chest yet
};

template <class Archive> void fields(StageFightState& fight, Archive field)
{
    field("player", fight.player);
    field("at", fight.at);
    field("sunk", fight.sunk);
    field("isLast", fight.isLast);
}

template <class Archive> void fields(StageState& stage, Archive field)
{
    field("left", stage.left);
    field("fights", stage.fights);
    field("chests", stage.chests);
}

} // namespace practice
