#pragma once

// Seconds for which a button takes no taps after it has replaced what was shown. So a player who taps twice sees first what he
// has got, and doesn't pay to lose it again.
constexpr float timeToRead = 1.2f;
