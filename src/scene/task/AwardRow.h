#pragma once

#include "engine/scene/Node.h"
#include "game/task/TaskAward.h"

// Rewards side by side, each with its picture, amount and name. Its middle is its anchor.
class AwardRow : public engine::Node {
public:
    static constexpr std::size_t most = 4;
    static constexpr float height = 132;

    static engine::Ref<AwardRow> create(const std::vector<TaskAward>& awards) { return engine::createNode<AwardRow>(awards); }
    using Node::init;
    bool init(const std::vector<TaskAward>& awards);
};
