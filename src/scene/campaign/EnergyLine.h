#pragma once

namespace engine {
class Label;
}

// The player's energy, and when the next point comes; red without any.
void showEnergy(engine::Label& label, int secondsToNext = 0);
