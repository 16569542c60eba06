#pragma once

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// One of those who have come through the qualifying round. Without an id it is an empty place.
struct CrossServerChallenger {
    static CrossServerChallenger bytesRead(client::IoBuffer& buffer);

    int id = 0;
    std::string name;
    std::string serverName;
    std::string countryName;
    std::string avatarImageName;
    int fightScore = 0;
    int wonBattleNumber = 0; // rounds of the finals: 6 for the champion
    int betNumber = 0; // gems that the player has staked
};

// A pairing: two battles, in which each of the two attacks once.
struct CrossServerFightReport {
    enum Result { NotFought = 0, FirstWon = 1, SecondWon = 2 };
    struct Side {
        std::string name; // empty where there was nobody
        std::string serverName;
        std::string country;
        int fightDamage = 0; // ships lost
        float fightDamagePercent = 0; // 1 for all of them
    };

    static constexpr int smallestRecord = 29;
    static CrossServerFightReport bytesRead(client::IoBuffer& buffer);

    int id = 0;
    int fightTime = 0;
    int fightResult = NotFought;
    bool attackResult = false; // the first one won where he attacked
    bool defenceResult = false; // and where he was attacked
    Side sides[2];
};

// Four neighbours in the bracket, and what they have fought.
struct CrossServerBattleGroupInfo {
    std::vector<CrossServerChallenger> challengers;
    std::vector<CrossServerFightReport> fightReports;
};

// The seats and the fights of one round of the finals; the last three rounds are one.
struct CrossServerMatchInfo {
    enum Type { Last64 = 1, Last32, Last16, FinalEight };

    static constexpr int mostChallengers = 64;
    static constexpr int challengersPerGroup = 4;
    static constexpr int groupsPerPage = 4;
    static constexpr int fightReportsPerGroup = 2;

    static CrossServerMatchInfo bytesRead(client::IoBuffer& buffer);

    int groupNumber() const { return static_cast<int>(challengerIds.size()) / challengersPerGroup; }
    int pageNumber() const;
    std::vector<CrossServerFightReport> fightReportsFrom(int first, int count) const; // as many as there are

    int type = 0;
    std::vector<int> challengerIds; // by seat
    std::vector<CrossServerFightReport> fightReports; // in the order of the seats
};
