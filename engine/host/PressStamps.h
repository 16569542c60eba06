#pragma once

namespace engine::host {

// From now on a press tells when the button went down, not when a frame has come to read it. Only where the window system says so.
void stampPresses();

} // namespace engine::host
