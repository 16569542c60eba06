#pragma once

#include <string>
#include <vector>

// What a task gives, as every panel and popup tells it.
struct TaskAward {
    // Of names, amounts and pictures, one after the other. An amount can be a list with one entry a player level.
    static std::vector<TaskAward> listOf(const std::vector<std::string>& fields);

    std::string name; // these two in the player's language
    std::string amount;
    std::string icon; // a sprite frame
};
