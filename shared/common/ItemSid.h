#pragma once

// The items that code names, by their sid in props.xml, and under the names that players read
struct ItemSid {
    static constexpr int chipBlank = 20;
    static constexpr int goldenSolder = 21;
    static constexpr int caseOfStarStones = 416;
    static constexpr int commandersPapers = 900; // gives a player a new name
    static constexpr int allianceCharter = 901; // gives the player's alliance a new name
    static constexpr int sweepOrder = 902;
    static constexpr int festivalHorn = 903;
    static constexpr int hornOfHearts = 904;
    static constexpr int birthdayHorn = 905;
    static constexpr int signalHorn = 999;
    static constexpr int driftingOrders = 1005; // moves the port to a random place
    static constexpr int surveyOrders = 1006; // moves the port to where the player wants it
    static constexpr int fireSupport = 2001;
    static constexpr int empCharge = 2002;
    static constexpr int starStone = 2009;
    static constexpr int skillBook = 2021;
    static constexpr int leadersMedal = 2022;
    static constexpr int spyGear = 2061;
    static constexpr int starShard = 3060;
    static constexpr int recruitingWarrant = 3094;
    static constexpr int sealedWarrant = 3149;
    static constexpr int bundleOfWarrants = 3150;
    static constexpr int bronzeTicket = 6001;
    static constexpr int goldenTicket = 6002;

    // Whether the item takes time off building work. The next two ask the same for research and ships.
    static constexpr bool isForBuilding(int sid) { return sid == 2018 || sid == 2019; }
    static constexpr bool isForResearch(int sid) { return sid >= 2041 && sid <= 2043; }
    static constexpr bool isForShips(int sid) { return sid >= 2044 && sid <= 2046; }
};
