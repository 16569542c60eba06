#pragma once

#include "game/task/TaskAward.h"

// A panel that explains a task or an achievement. A tap closes it.
struct TaskInfo {
    void show() const;

    std::string icon; // name of the sprite frame
    std::string name;
    std::string progress;
    std::string description;
    std::vector<TaskAward> awards;
    bool isReached = false; // if set, the progress stands out
};
