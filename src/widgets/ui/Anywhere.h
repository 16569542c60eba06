#pragma once

#include "engine/widget/Menu.h"

// Makes an invisible menu with one item of this size. The handler is called for each tap that no node above it takes.
engine::Ref<engine::Menu> createAnywhere(const engine::Size& size, const engine::MenuItem::Handler& handler);
