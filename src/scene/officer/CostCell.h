#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>

struct RewardLook;
namespace engine {
class Label;
class Node;
} // namespace engine

// A cell that shows one thing that an officer's growth costs: its picture and name, and how many of it the player has. A screen's
// layout document includes costCell.ccbi (130 x 160) and hands the included node to fill().
struct CostCell {
    static void fill(
        engine::Node& cell, const RewardLook& look, std::int64_t owned, std::int64_t needed, engine::Color3 enough = { 255, 255, 255 });
};
