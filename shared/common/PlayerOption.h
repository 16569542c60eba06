#pragma once

// The settings that the server keeps of a player, each as a bit. The device keeps the numbers 11 to 17.
struct PlayerOption {
    enum Option {
        RefillDefence = 0, // the defence takes new ships for those it has lost
        ReturnWhenFull = 5, // fleets come home by themselves
        // What the player wants to be told
        Attacks = 1,
        FinishedWork = 2,
        FullEnergy = 3,
        Discounts = 6,
        OnlineRewards = 7,
        ProtectionEnds = 8,
        Meals = 9,
        FullFleets = 10,
        RedEnvelopes = 18
    };
};
