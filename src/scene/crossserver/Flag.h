#pragma once

#include <string>

namespace engine {
class Sprite;
}

// The flag of a country, as small as a line of text. Hidden without one.
void showFlag(engine::Sprite& sprite, const std::string& country, float width = 30);
