#pragma once

#include "engine/widget/Menu.h"

// A menu whose one item is as large as this: the handler hears of each tap that nothing above it takes.
engine::Ref<engine::Menu> createAnywhere(const engine::Size& size, const engine::MenuItem::Handler& handler);
