#pragma once

// Building sites of a port; islands.xml lists them all. A site can hold only buildings of its own types.
struct PortSite {
    static constexpr int commandCentre = 0;
    static constexpr int research = 2;
    static constexpr int warehouse = 3;
    static constexpr int workshop = 5;
    static constexpr int firstYard = 10;
    static constexpr int secondYard = 11;
    static constexpr int refitYard = 12;
    static constexpr int converted = 40; // so many sites on stands a yard that the player has changed into the other kind
};
