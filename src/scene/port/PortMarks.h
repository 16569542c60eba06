#pragma once

#include "decor/CCScrollMenu.h"

#include <functional>

class Player;

// Signs over the port's buildings that tell where something waits for the player.
class PortMarks {
public:
    // Calls `open` with the name of the screen whose sign the player taps.
    static engine::Ref<CCScrollMenu> create(const std::function<void(std::string_view screen)>& open);

private:
    static bool hasOfficerNews(const Player& player);
    static bool hasNews(const Player& player);
    static bool hasDamagedShips(const Player& player);
    template <int area> static bool hasBubble(const Player& player);

    struct Mark {
        engine::Point place; // the sign's place on the port's map
        const char* icon;
        const char* screen;
        bool (*isDue)(const Player& player);
    };
    static const Mark marks[];
};
