#pragma once

#include "server/Command.h"

namespace practice {

Commands spyCommands();

// While somebody patrols, others' spies come now and then.
constexpr int timeBetweenVisits = 2 * 3600;
void expectVisitor(const RealmState& realm, PlayerState& player, int at);

} // namespace practice
