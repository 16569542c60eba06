#pragma once

// Whoever fires one of these has the main screen lead there.
struct MainRequests {
    static constexpr int eventPort = 1065;
    static constexpr int eventIsland = 1066;
    static constexpr int eventWorld = 1067;
    static constexpr int eventShipyard = 1087;
    static constexpr int eventBuildings = 1088;
    static constexpr int eventResearch = 1101;
    static constexpr int eventCommander = 1102;
    static constexpr int eventCommanderSkills = 1103;
    static constexpr int eventFleets = 1136;
    static constexpr int eventFeast = 2943; // in the port
};
