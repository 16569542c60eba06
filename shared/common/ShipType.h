#pragma once

// The types of ships, as the static data numbers them
struct ShipType {
    enum Type { Battleship = 1, Submarine = 2, Cruiser = 4, Carrier = 8, Stealth = 16, PortUnit = 128, Boss = 256 };

    // The static data has no ships of the two types that never sail.
    static constexpr bool canSail(int type) { return type != 32 && type != 64; }
    // Whether players can give such ships to their alliance
    static constexpr bool canBeGiven(int type) { return type != Stealth && type != PortUnit; }
};
