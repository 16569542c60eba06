#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"

// Shows the name and the picture of a kind of ship, scaled to `width`. If the data doesn't know the kind, returns false
// and changes nothing.
bool showShip(engine::Sprite& picture, engine::Label* name, int sid, float width);
