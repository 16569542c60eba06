#pragma once

#include "common/ClaimState.h"
#include "common/SeaTerms.h"
#include "server/Records.h"

#include <map>
#include <string>
#include <vector>

namespace practice {

class PlayerState;
class RealmState;

// What a player has reached at a point of the great channel
struct ChannelPointState {
    using enum ChannelPoint::State;
    using enum ClaimState::State;

    int sid = 0;
    int state = Closed;
    int stars = 0;
    int score = 0; // the player's highest score at this point
    std::map<int, int> tasks; // states of the tasks' rewards, by the task's sid
};

// What a player has reached in the great channel
struct ChannelState {
    using Owner = PlayerState;
    int period = 0; // the great channel's period to which `degree` and `points` belong
    int degree = 0;
    std::vector<ChannelPointState> points;
    int lastPeriod = 0; // the great channel's last period in which the player had a rank
    int lastDegree = 0;
    int lastRank = 0;
    bool isAwardWaiting = false;
    bool knowsEnd = false; // whether the game has been told that the great channel's period is over
    bool hasNews = false;
};

// The best fight at a point of the great channel
struct ChannelRecordState {
    int point = 0;
    std::string name;
    int level = 0;
    int stars = 0;
    int score = 0;
    std::string replay; // the battle's bytes, written as digits
};

// A period of the great channel, which all players of a game server share. Between two periods, the ranking is worked
// out for some minutes.
struct ChannelPeriodState {
    using Owner = RealmState;
    int number = 0;
    int endsAt = 0;
    int nextAt = 0; // when the great channel's next period begins
    bool isSettled = false;
    std::vector<ChannelRecordState> records;
};

} // namespace practice
