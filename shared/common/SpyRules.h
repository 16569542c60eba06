#pragma once

struct SpyRules {
    static constexpr int secondsToHeal = 6; // after which a hurt spy heals by one step
    static constexpr int healingSteps = 100; // steps in which a spy heals from 0 HP to full HP
    static constexpr int secondsToLearn = 60; // after which a spy gains experience
    static constexpr int mostFinds = 5; // how many islands a spy finds for his player in one search
    static constexpr int daysOfReports = 5; // after which reports are deleted
};
