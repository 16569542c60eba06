#pragma once

#include "engine/widget/MenuItem.h"

#include <string>

// The text that asks whether a friend or an ally shall be attacked; null for everybody else
const char* questionBeforeAttack(const std::string& commander, const std::string& alliance);
void askBeforeAttack(const char* question, const engine::MenuItem::Handler& yes);
