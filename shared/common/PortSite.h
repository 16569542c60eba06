#pragma once

// The building sites of a port that the code refers to. A site can hold only buildings of its own types.
struct PortSite {
    static constexpr int commandCentre = 0;
    static constexpr int research = 2;
    static constexpr int warehouse = 3;
    static constexpr int workshop = 5;
    static constexpr int firstYard = 10;
};
