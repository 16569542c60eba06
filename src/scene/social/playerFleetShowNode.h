#pragma once

#include "engine/scene/Node.h"
#include "sample/role/KingOfServerDataStruct.h"

#include <vector>

// What another player fights with: the ships in his six places, and the officers there, in a view that scrolls. A tap tells
// more of each. Places count from 0.
class playerFleetShowNode : public engine::Node {
public:
    using Fleets = std::vector<KingsFleet>; // those without an info keep it to themselves
    using Officers = std::vector<engine::Ref<OfficerInfo>>;

    static engine::Ref<playerFleetShowNode> create(const Fleets& fleets, const Officers& officers, engine::Size size)
    {
        return engine::createNode<playerFleetShowNode>(fleets, officers, size);
    }
    using Node::init;
    bool init(const Fleets& fleets, const Officers& officers, engine::Size size);
};
