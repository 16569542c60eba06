#pragma once

// For this long a button rests that has just brought something else in place of what was there: whoever taps twice sees first
// what he has got, and doesn't pay to lose it again.
constexpr float timeToRead = 1.2f;
