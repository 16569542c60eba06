#pragma once

// Seconds for which a button takes no taps after the player has paid for something that replaces what was shown, such as new
// opponents. Without this pause, a second quick tap would replace the new opponents before he has seen them.
constexpr float timeToRead = 1.2f;
