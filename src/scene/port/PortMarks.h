#pragma once

#include "engine/scene/Node.h"

class Player;

// Bubbles over the port that tell where something waits for the player.
class PortMarks {
public:
    static engine::Ref<engine::Node> create();

private:
    static bool hasNews(const Player& player);
    static bool hasDamagedShips(const Player& player);
    template <int area> static bool hasBubble(const Player& player);

    struct Mark {
        engine::Point place; // on the map
        const char* icon;
        bool (*isDue)(const Player& player);
    };
    static const Mark marks[];
};
