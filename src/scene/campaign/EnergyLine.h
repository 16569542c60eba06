#pragma once

namespace engine {
class Label;
}

// Writes the player's energy and the time until it grows, in red if he has none.
void showEnergy(engine::Label& label);
