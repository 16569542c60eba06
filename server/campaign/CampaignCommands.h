#pragma once

namespace practice {

class PlayerState;

// Each sweep of a beaten point costs a ticket, or else a gem.
void paySweeps(PlayerState& player, int times);

} // namespace practice
