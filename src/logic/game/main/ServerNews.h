#pragma once

#include <deque>
#include <string>

// Texts that the server sends to everybody now and then, until each has run over the screen. They stay when the same
// player logs in again.
struct ServerNews {
    static inline std::deque<std::string> waiting; // the first text may already be on the screen

    // A text that the server repeats before it has run over the screen runs once.
    static void add(const std::string& text)
    {
        if (waiting.empty() || waiting.back() != text)
            waiting.push_back(text);
    }
};
