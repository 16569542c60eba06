#pragma once

#include "engine/widget/MenuItem.h"

#include <string>

// Where the player shows what he has: to the world, to his alliance or to a friend. It opens above the button that was
// tapped, and a second tap closes it.
class ShareMenu {
public:
    enum Kind { Achievement = 1, Equipment, Ship, Officer, Report };
    static constexpr int secondsBetween = 30; // two things of a kind

    static void toggle(engine::MenuItem& button, Kind kind, const engine::Ref<engine::Object>& thing);
    // Seconds until one of this kind can be shared again; 0 where it can be now
    static int secondsLeft(Kind kind);
    static void noteShared(Kind kind);
};
