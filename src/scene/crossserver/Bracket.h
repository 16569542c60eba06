#pragma once

#include "engine/scene/Node.h"
#include "game/crossserver/CrossServerRecords.h"

#include <functional>

// Fills the parts of the tournament's bracket.
struct Bracket {
    // Called when the player taps a captain
    std::function<void(const CrossServerChallenger& challenger)> showChallenger;
    // Called when the player taps a pairing, with null if it hasn't been fought yet.
    std::function<void(const CrossServerFightReport* report)> showReport;

    // Fills a place, made of "bracket_place.ccbi". Without a challenger, the place is shown as free.
    void fillPlace(const engine::Node& place, const CrossServerChallenger* challenger) const;
    // Fills the sign of a pairing, made of "bracket_fight.ccbi".
    void fillFight(const engine::Node& icon, const CrossServerFightReport* report) const;
    // Fills a group of four places and two pairings, made of "CrossServerWarFinalsNode.ccbi". Before this round the places are
    // free, and later the lines of the winners light up.
    void fillGroup(const engine::Node& group, const CrossServerBattleGroupInfo& info, int round) const;
    static void light(const engine::Node& line, bool isLit);
};
