#pragma once

class SlidingScreen;

// A panel that closes by itself once its screen is over: it still has something to show.
struct EndsLater {
    virtual ~EndsLater() = default;
};

// What the screen shows is over, and so are the panels and questions that lie on it. Where the player had one open, a toast tells
// him why, by the key of its text; none where he is told anyway.
void endScreen(SlidingScreen& screen, const char* reason = "activity_over");
