#pragma once

struct FleetRules {
    static constexpr int shipsALeader = 10; // how many more ships a fleet can have for each leader's medal that it takes along
    static constexpr int coverMission = 2; // the mission of a fleet that guards another player's home
};
