#pragma once

#include <string>

// Does what a tutorial asks for, as a player would: taps the target, or anywhere while somebody speaks, and closes what
// lies above it. Returns the id of the step that it has tapped for; empty while there is nothing to tap.
std::string followGuide();

// The step that is shown, once it can be tapped
std::string waitingGuideStep();

// Taps the button by which a step's tutorial is left; false where it has none.
bool leaveGuide();
