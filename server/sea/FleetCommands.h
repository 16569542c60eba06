#pragma once

namespace practice {

struct Visit;

// A fleet under way arrives at once, for gems.
void hurryVoyage(Visit& visit);

} // namespace practice
