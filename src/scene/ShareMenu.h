#pragma once

#include "engine/widget/MenuItem.h"
#include "game/social/ShareHandler.h"

// The menu with which the player shows a ship, a report or the like to the world, to his alliance or to a friend. It opens above
// the button that was tapped, and a tap beside the menu closes it.
class ShareMenu {
public:
    using Kind = ShareHandler::Kind;
    using enum ShareHandler::Kind;

    static void open(engine::MenuItem& button, Kind kind, const engine::Ref<engine::Object>& thing);
};
