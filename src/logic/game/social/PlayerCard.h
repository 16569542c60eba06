#pragma once

#include <string>

namespace client {
class IoBuffer;
}

// What every player can see of another one. PlayerHandler::getPlayerInfo asks for it.
struct PlayerCard {
    static PlayerCard read(const std::string& name, client::IoBuffer& reply);
    std::string rankBadge() const; // name of a sprite frame
    std::string allianceText() const; // the alliance's name, or a text for players without one

    std::string name;
    int level = 1;
    int rank = 1;
    std::string alliance;
    int power = 0;
    int leaderLevel = 0;
    int prosperity = 0;
    int mostProsperity = 0;
    int headSid = 0;
    int frameSid = 0;
    int titleSid = 0;
};
