#pragma once

#include "client/IoBuffer.h"
#include "server/Records.h"

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

class PlayerState;

// The orders of the day. The player can accept one at a time.
struct DailyState {
    std::vector<TaskState> orders;
    int current = 0; // the sid of the accepted order; 0: none
    int countedFrom = 0; // how often the player had done the order's deed before he accepted it
    bool isFinished = false;
    int freeAt = 0; // when the player can renew the orders for nothing
    int day = 0; // the day to which the counts below belong
    int done = 0;
    int resets = 0;
    int reputationClaims = 0;
};

// A player's tasks, orders of the day and achievements, and what they count
struct TasksState {
    using Owner = PlayerState;
    std::vector<TaskState> tasks;
    std::set<int> finished;
    DailyState daily;
    std::map<int, int> deeds; // how often the player has done each Deed
    std::array<std::int64_t, 5> earned {}; // how much of each resource the player has earned so far
    std::map<int, int> achievementStages; // how many stages the player has claimed, by the achievement's sid
    std::map<int, std::int64_t> achievementValues; // the values that the game was last told, by the achievement's sid
};

// Gives the player the first open task of each line, also of lines that an update has added.
void giveFirstTasks(PlayerState& player);
// Counts all fulfilled tasks as claimed, without giving their rewards.
void claimFulfilledTasks(PlayerState& player);
// Gives the reward of a task. Returns false where the task isn't finished.
bool finishTask(PlayerState& player, int sid);
// Gives rewards that the static data lists with a name, an amount and a picture for each. An amount can be a list with an entry for each
// player level.
void giveAwards(PlayerState& player, const std::string& list);

void drawOrders(PlayerState& player);
bool acceptOrder(PlayerState& player, int sid);
void cancelOrder(PlayerState& player);
void finishOrder(PlayerState& player);

void writeTask(client::IoBuffer& buffer, const TaskState& task);
void writeTasksAndOrders(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeDailySet(const PlayerState& player, client::IoBuffer& buffer);

} // namespace practice
