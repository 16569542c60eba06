#pragma once

#include <string>
#include <vector>

// A reward for a task or an achievement, as panels and popups show it
struct TaskAward {
    // Reads a name, an amount and a picture for each reward. An amount can be a list with an entry for each player level.
    static std::vector<TaskAward> listOf(const std::vector<std::string>& fields);

    std::string name; // in the player's language
    std::string amount;
    std::string icon; // a sprite frame
};
