#pragma once

namespace practice {

struct Area;
extern const Area sailingEraArea;

// How far a player has come on the route through the centuries, in one round of it.
struct SailingEraState {
    enum Step { ToDo = 1, Done, Claimed };

    int round = -1;
    int point = 1;
    int step = ToDo;
    int countedFrom = 0; // how often he had done what the point asks for before it began
    bool isNew = false; // what the game wasn't told yet
};

} // namespace practice
