#pragma once

// What a player pays for each minute, also for one that has only begun, to have something done at once
inline constexpr int gemsAMinute = 2;

constexpr int begunMinutes(int seconds) { return (seconds + 59) / 60; }
