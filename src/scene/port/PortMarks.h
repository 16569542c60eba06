#pragma once

#include "decor/CCScrollMenu.h"

#include <functional>

class Player;

// Bubbles over the port that tell where something waits for the player.
class PortMarks {
public:
    // A tap on one opens the screen of what it stands over.
    static engine::Ref<CCScrollMenu> create(const std::function<void(std::string_view screen)>& open);

private:
    static bool hasOfficerNews(const Player& player);
    static bool hasNews(const Player& player);
    static bool hasDamagedShips(const Player& player);
    template <int area> static bool hasBubble(const Player& player);

    struct Mark {
        engine::Point place; // on the map
        const char* icon;
        const char* screen;
        bool (*isDue)(const Player& player);
    };
    static const Mark marks[];
};
