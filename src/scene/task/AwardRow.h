#pragma once

#include "engine/scene/Node.h"
#include "game/task/TaskAward.h"

// Up to four rewards side by side, each with its picture, amount and name. The row's anchor point is its middle.
class AwardRow : public engine::Node {
public:
    static constexpr std::size_t most = 4;
    static constexpr float height = 132;

    static engine::Ref<AwardRow> create(const std::vector<TaskAward>& awards) { return engine::createNode<AwardRow>(awards); }
    using Node::init;
    bool init(const std::vector<TaskAward>& awards);
};
