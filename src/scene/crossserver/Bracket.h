#pragma once

#include "engine/scene/Node.h"
#include "game/crossserver/CrossServerRecords.h"

#include <functional>

// Draws what the bracket of the tournament is made of.
struct Bracket {
    // What a tap does
    std::function<void(const CrossServerChallenger& challenger)> showChallenger;
    std::function<void(const CrossServerFightReport* report)> showReport; // null where there is none yet

    // "bracket_place.ccbi". Without a challenger the place is free.
    void fillPlace(const engine::Node& place, const CrossServerChallenger* challenger) const;
    // "bracket_fight.ccbi"
    void fillFight(const engine::Node& icon, const CrossServerFightReport* report) const;
    // "CrossServerWarFinalsNode.ccbi", four places and two pairings. Whoever has won so many rounds has gone on from here.
    // Before that round nobody stands there.
    void fillGroup(const engine::Node& group, const CrossServerBattleGroupInfo& info, int round) const;
    static void light(const engine::Node& line, bool isLit);
};
