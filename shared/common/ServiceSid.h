#pragma once

// The services that code names, by their sid in services.xml: what strengthens or weakens a player for a while
struct ServiceSid {
    static constexpr int neutralFlag = 9; // the service that protects the player's port from attacks
    static constexpr int harbourMaster = 501; // upgrades buildings by itself
    static constexpr int masterBuilder = 2021;
    static constexpr int masterShipwright = 2022;
    static constexpr int fasterResearch = 2023; // the data has no such service yet
    static constexpr int sabotage = 2031;
    static constexpr int greatSabotage = 2044; // while it lasts, `sabotage` doesn't count
    // Services from the player's own spies. The first three shorten the time that masterBuilder, masterShipwright and fasterResearch leave.
    static constexpr int borrowedPlans = 2041;
    static constexpr int borrowedBlueprints = 2042;
    static constexpr int borrowedNotes = 2043; // shortens research; the data has no such service yet
    static constexpr int insideJob = 2101; // doubles what battles of the campaign bring
    static constexpr int homingSignal = 2102;
    static constexpr int greatInsideJob = 2103;
};
