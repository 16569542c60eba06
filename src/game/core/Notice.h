#pragma once

#include <string>

// What the device tells the player at a time, also while the game isn't in front.
struct Notice {
    // The time is in seconds since 1970.
    Notice(int id, long dueTime, std::string text);

    int id;
    int noticeTime; // seconds from now; below 0 when it is past
    std::string text;
};

// A notice takes the place of an earlier one with its id.
void notice(const Notice& notice);
void cancelNotice(int id);
void cancelAllNotice();

// The device's model and the version of its system; empty where they aren't known.
std::string getDeviceInfo();
std::string getSystemVer();
