#pragma once

#include <string>

// What game masters can do to a player. They have a name and a password for it, in a settings file of their own (gmUser,
// gmPassword): without them nothing is sent.
class GMTools {
public:
    static void shutUp(const std::string& playerName); // for a day
    static void ban(const std::string& playerName);
    static void banDevice(const std::string& playerName);
};
