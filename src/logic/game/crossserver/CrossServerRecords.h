#pragma once

#include "common/SeaTerms.h"

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// A captain who has come through the qualifying round. Id 0 stands for an empty place.
struct CrossServerChallenger {
    static CrossServerChallenger bytesRead(client::IoBuffer& buffer);

    int id = 0;
    std::string name;
    std::string serverName;
    std::string countryName;
    std::string avatarImageName;
    int fightScore = 0;
    int wonBattleNumber = 0; // rounds that the captain has won in the finals; 6 for the champion
    int betNumber = 0; // gems that the player has bet on the captain
};

// A pairing of two captains: two battles, in which each of them attacks once
struct CrossServerFightReport {
    using enum PairingResult::Result;
    struct Side {
        std::string name; // empty if there was no opponent
        std::string serverName;
        std::string country;
        int fightDamage = 0; // number of lost ships
        float fightDamagePercent = 0; // share of lost ships; 1 if all are lost
    };

    static constexpr int smallestRecord = 29;
    static CrossServerFightReport bytesRead(client::IoBuffer& buffer);

    int id = 0;
    int fightTime = 0;
    int fightResult = NotFought;
    bool attackResult = false; // whether the first captain has won the battle in which he attacked
    bool defenceResult = false; // whether the first captain has won the battle in which he was attacked
    Side sides[2];
};

// Four neighbouring captains in the bracket, and the fights between them
struct CrossServerBattleGroupInfo {
    std::vector<CrossServerChallenger> challengers;
    std::vector<CrossServerFightReport> fightReports;
};

// The seats and fights of one round of the finals. The last three rounds share one record.
struct CrossServerMatchInfo {
    enum Type { Last64 = 1, Last32, Last16, FinalEight };

    static constexpr int mostChallengers = 64;
    static constexpr int challengersPerGroup = 4;
    static constexpr int groupsPerPage = 4;
    static constexpr int fightReportsPerGroup = 2;

    static CrossServerMatchInfo bytesRead(client::IoBuffer& buffer);

    int groupNumber() const { return static_cast<int>(challengerIds.size()) / challengersPerGroup; }
    int pageNumber() const;
    std::vector<CrossServerFightReport> fightReportsFrom(int first, int count) const; // fewer than `count` if there aren't so many reports

    int type = 0;
    std::vector<int> challengerIds; // in the order of the captains' seats
    std::vector<CrossServerFightReport> fightReports; // in the order of the captains' seats
};
