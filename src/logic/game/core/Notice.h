#pragma once

#include <string>

// A message that the device shows at a certain time, even while the game is closed.
struct Notice {
    // dueTime is in seconds since 1970.
    Notice(int id, long dueTime, std::string text);

    int id;
    int noticeTime; // seconds from now; negative if the time has passed
    std::string text;
};

// Schedules a notice, which replaces an earlier one with the same id.
void notice(const Notice& notice);
void cancelNotice(int id);
void cancelAllNotice();

// Both return an empty text if the device doesn't tell.
std::string getDeviceInfo(); // the device's model
std::string getSystemVer(); // the version of its system
