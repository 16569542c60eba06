#pragma once

#include "server/alliancebattle/StageState.h"

#include <map>

namespace practice {

struct Area;
extern const Area allianceBattleArea;

// What one alliance fights, and what it has for it. Each part of it has a file of its own, with its fields.
struct AllianceBattleState {
    std::map<int, StageState> stages; // by sid, as soon as somebody has fought there
};

template <class Archive> void fields(AllianceBattleState& battle, Archive field) { field("stages", battle.stages); }

// What alliances fight over with each other
struct AllianceBattlesState {
    int tick = 0; // up to which the server's own members have fought
};

template <class Archive> void fields(AllianceBattlesState& battles, Archive field) { field("tick", battles.tick); }

} // namespace practice
