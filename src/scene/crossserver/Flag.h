#pragma once

#include <string>

namespace engine {
class Sprite;
}

// Shows a country's flag, as small as a line of text. Without a country, the sprite is hidden.
void showFlag(engine::Sprite& sprite, const std::string& country, float width = 30);
