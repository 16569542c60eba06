#pragma once

#include "client/ActionEvent.h"

class Alliance;

// What the server answers about the stages that an alliance fights down together. It counts with or without their screens.
namespace ChallengeAnswers {

inline constexpr int eventShips = 1161; // how many of a stage are left
inline constexpr int eventOver = 1109; // a fight: its result shows, or there was none
inline constexpr int eventKillers = 2605; // an Array of ChallengeInfo
inline constexpr int eventFights = 2606; // an Array of ChallengeDetailedInfo, and an Integer: the stage's title
inline constexpr int mostFights = 5; // of one player a day

void takeFight(int stage, client::ActionEvent& event);
void takeShips(Alliance& alliance, int stage, client::IoBuffer& reply);
void takeChest(Alliance& alliance, int stage, client::IoBuffer& reply);
void takeChests(Alliance& alliance, client::IoBuffer& reply);
void takeKillers(const Alliance& alliance, client::IoBuffer& reply);
void takeFights(client::IoBuffer& reply);

} // namespace ChallengeAnswers
