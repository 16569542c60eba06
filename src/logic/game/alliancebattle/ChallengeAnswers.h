#pragma once

#include "client/ActionEvent.h"

class Alliance;

// Reads the server's answers about the stages that an alliance fights down together, whether or not their screens are still open.
namespace ChallengeAnswers {

inline constexpr int eventShips = 1161; // fired when the number of ships left in a stage has arrived
inline constexpr int eventOver = 1109; // fired when a fight is over, or the server has refused it
inline constexpr int eventKillers = 2605; // who has beaten which stage; comes with an Array of ChallengeInfo
inline constexpr int eventFights = 2606; // comes with an Array of ChallengeDetailedInfo, and an Integer: the stage's title

void takeFight(int stage, client::ActionEvent& event);
void takeShips(Alliance& alliance, int stage, client::IoBuffer& reply);
void takeChest(Alliance& alliance, int stage, client::IoBuffer& reply);
void takeChests(Alliance& alliance, client::IoBuffer& reply);
void takeKillers(const Alliance& alliance, client::IoBuffer& reply);
void takeFights(client::IoBuffer& reply);

} // namespace ChallengeAnswers
