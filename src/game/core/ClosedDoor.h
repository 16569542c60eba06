#pragma once

// For a tap that leads to a screen that doesn't exist yet: the player gets a word, and the log the screen's name.
void tellNotOpenYet(const char* screen);
