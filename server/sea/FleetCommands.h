#pragma once

namespace practice {

struct Visit;

// Lets a fleet under way arrive at once, for gems.
void hurryVoyage(Visit& visit);

} // namespace practice
