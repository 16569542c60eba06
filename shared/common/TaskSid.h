#pragma once

// The tasks that code names, by their sid
struct TaskSid {
    static constexpr int dailySet = 1000; // the task that holds the orders of the day
    static constexpr int reputation = 2000; // what a player can do for his reputation once a day
};
