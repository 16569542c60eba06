#pragma once

namespace engine::host {

// From now on each press of a mouse button brings the time at which the button went down, not that at which a frame
// reads it. Works only where the window system tells this time.
void stampPresses();

} // namespace engine::host
