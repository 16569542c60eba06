#pragma once

#include <string>

// Lets a game master silence or ban a player. The game master's name and password stand in a settings file (gmUser, gmPassword);
// without them nothing is sent.
class GMTools {
public:
    static void shutUp(const std::string& playerName); // keeps the player from chatting for a day
    static void ban(const std::string& playerName);
    static void banDevice(const std::string& playerName);
};
