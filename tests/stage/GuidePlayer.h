#pragma once

#include <string>

// Does the next thing that a tutorial asks for: taps the target, or anywhere while somebody speaks, and closes dialogs
// above it. Returns the id of the step that it has tapped for; empty after any other tap or none.
std::string followGuide();

// The id of the shown step if it can be tapped now, else an empty text
std::string waitingGuideStep();

// Taps the button that ends the tutorial of the current step. Returns false if it has none.
bool leaveGuide();
