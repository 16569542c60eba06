#pragma once

namespace practice {

struct Area;
extern const Area cardArea; // serves the card that shows a player to other players

} // namespace practice
