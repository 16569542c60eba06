#pragma once

struct GiantShipRules {
    static constexpr int secondsForChallenge = 7200; // after which a player gets one fight against the ship of war back
    static constexpr int damageForGold = 5; // how much damage brings one piece of the ship's gold
};
