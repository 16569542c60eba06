#pragma once

#include "common/PromotionKind.h"
#include "server/Area.h"

namespace practice {

Commands boxCommands();
Commands wheelCommands();
Commands multiplierCommands();
Commands pictureCommands();
Commands spendingCommands();
void tellSpending(PlayerState& player, std::vector<Push>& pushes, int now);
Commands cardCommands();
Commands boardCommands();

// What a draw for gems wins. Gems among it don't fly up: the game shows them itself, once its die or wheel stands still.
void giveWon(PlayerState& player, const std::vector<RewardState>& won);

// The promotions of the two draws for gems
void writeLuck(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeLucky(const PlayerState& player, client::IoBuffer& buffer, int now);

void writeOwnWheel(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeCommonWheel(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
constexpr int commonWheel = PromotionKind::QuickWheel; // its activity

void advancePicture(PlayerState& player, int now);

constexpr int spending = PromotionKind::SpendingPays; // the activity
void writeSpending(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void advanceSpending(PlayerState& player, int now);

constexpr int sixCards = PromotionKind::SixCards; // the activity
void writeCards(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void advanceCards(PlayerState& player, int now);

constexpr int diceBoard = PromotionKind::CaptainsDice, chartDraw = PromotionKind::CrosshairsOnChart; // activities
void writeDice(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void writeChart(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void advanceBoards(PlayerState& player, int now);

} // namespace practice
