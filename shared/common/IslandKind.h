#pragma once

// What lies on a cell of the world map. 1 to 5 are islands that yield a resource, in the order of RewardType.
struct IslandKind {
    static constexpr int openWater = 6;
    static constexpr int seaBoss = 8;
    static constexpr int nian = 10;
    static constexpr int gems = 11;
    static constexpr int eliteMonster = 15;
};
