#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"

// Shows a kind of ship, its picture so many points wide. False, and nothing changes, for one that the game doesn't know.
bool showShip(engine::Sprite& picture, engine::Label* name, int sid, float width);
