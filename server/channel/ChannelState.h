#pragma once

#include "server/Records.h"

#include <map>
#include <string>
#include <vector>

namespace practice {

struct Area;
extern const Area greatChannelArea;

// A point of the great channel, as far as a player has come there
struct ChannelPointState {
    enum State { Open = 1, ChestReady, Closed, Emptied }; // as the game knows them
    enum Award { NotEarned, Claimable, Claimed };

    int sid = 0;
    int state = Closed;
    int stars = 0;
    int score = 0; // of his best fight
    std::map<int, int> tasks; // awards by sid
};

// What a player has of it
struct ChannelState {
    int period = 0; // that the next two belong to
    int degree = 0;
    std::vector<ChannelPointState> points;
    int lastPeriod = 0; // in which he has won something, and what
    int lastDegree = 0;
    int lastRank = 0;
    bool isAwardWaiting = false;
    bool knowsEnd = false; // of the period, as he was told
    bool hasNews = false;
};

// The best fight at a point
struct ChannelRecordState {
    int point = 0;
    std::string name;
    int level = 0;
    int stars = 0;
    int score = 0;
    std::string replay; // as digits
};

// What all players of a game server share. After a period the ranking is worked out for some minutes.
struct ChannelPeriodState {
    int number = 0;
    int endsAt = 0;
    int nextAt = 0; // when another one begins
    bool isSettled = false;
    std::vector<ChannelRecordState> records;
};

} // namespace practice
