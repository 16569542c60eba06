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

// Gives the player the prizes of a draw. The game shows gems among them itself once its die or wheel stands still, so
// the server doesn't announce gems won.
void giveWon(PlayerState& player, const std::vector<RewardState>& won);

// `writeLuck` and `writeLucky` write the times, prices and limits of the two draws for gems into the list of what is
// on.
void writeLuck(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeLucky(const PlayerState& player, client::IoBuffer& buffer, int now);

void writeOwnWheel(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeCommonWheel(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
constexpr int commonWheel = PromotionKind::QuickWheel;

void advancePicture(PlayerState& player, int now);

constexpr int spending = PromotionKind::SpendingPays;
void writeSpending(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void advanceSpending(PlayerState& player, int now);

constexpr int sixCards = PromotionKind::SixCards;
void writeCards(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void advanceCards(PlayerState& player, int now);

constexpr int diceBoard = PromotionKind::CaptainsDice, chartDraw = PromotionKind::CrosshairsOnChart;
void writeDice(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void writeChart(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
void advanceBoards(PlayerState& player, int now);

} // namespace practice
