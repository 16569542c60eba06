#pragma once

#include "server/Command.h"

namespace practice {

Commands spyCommands();

// Seconds between visits by other players' spies, who only come while one of the player's own spies patrols
constexpr int timeBetweenVisits = 2 * 3600;
void expectVisitor(const RealmState& realm, PlayerState& player, int at);

} // namespace practice
