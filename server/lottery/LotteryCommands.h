#pragma once

#include "server/Area.h"

namespace practice {

Commands boxCommands();
Commands wheelCommands();
Commands multiplierCommands();
Commands pictureCommands();

// The promotions of the two draws for gems
void writeLuck(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeLucky(const PlayerState& player, client::IoBuffer& buffer, int now);

void writeOwnWheel(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeCommonWheel(const PlayerState& player, const Round& round, client::IoBuffer& buffer, int now);
constexpr int commonWheel = 44; // its activity

// Until Sunday's midnight, when what belongs to a week begins anew
int weekOf(int now);
int secondsToNextWeek(int now);

} // namespace practice
