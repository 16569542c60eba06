#pragma once

class SlidingScreen;

// Closes a screen whose activity is over, with the panels and questions that lie on it (CustomLayer::endWithScreen). If there
// were any, a toast tells the player the reason, which is the key of a text. Without a reason, there is no toast.
void endScreen(SlidingScreen& screen, const char* reason = "activity_over");
