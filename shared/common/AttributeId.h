#pragma once

// What bonuses raise, as the static data numbers it
struct AttributeId {
    // Bonuses for the ships of one type. Each type of ship hunts one other type: its prey.
    enum OfShips {
        Attack = 100,
        Defence,
        Accuracy,
        Evasion,
        Critical = 106,
        Steadiness, // protects from critical hits
        Life,
        AgainstPrey,
        AgainstHunter,
        Cargo,
        AgainstAll,
        Protection,
        Speed, // an amount, not a percentage: the faster squadron fires first
        // Only stealth ships have this and the next four attributes, in hundredths of a percent.
        Ambush,
        RepairsUnderWay,
        HiddenApproach,
        Vanish,
        SilentOrders // strengthens the four attributes above
    };

    // Bonuses for a player's port, and for all his ships
    static constexpr int output = 200; // plus the number of a resource: 201 is the output of metal
    static constexpr int buildingSpeed = 212;
    static constexpr int storage = 214;
    static constexpr int shipbuildingSpeed = 215;
    static constexpr int attackOfAll = 224;
    static constexpr int lifeOfAll = 225;
    static constexpr int scouting = 226; // changes the price of scouting another player, in percent
};
