#pragma once

#include "engine/widget/MenuItem.h"

#include <string>

// The question before an attack on a friend or on a member of the player's alliance; null if the target is neither.
const char* questionBeforeAttack(const std::string& commander, const std::string& alliance);
// Asks that question; `more` is a text to add.
void askBeforeAttack(const char* question, const engine::MenuItem::Handler& yes, const std::string& more = "");
