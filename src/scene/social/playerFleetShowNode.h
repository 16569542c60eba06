#pragma once

#include "engine/scene/Node.h"
#include "sample/role/KingOfServerDataStruct.h"

#include <vector>

// The ships that another player fights with in his six places, and the officers there, in a view that scrolls. A tap on
// one tells more. Places count from 0.
class playerFleetShowNode : public engine::Node {
public:
    using Fleets = std::vector<KingsFleet>; // only the king's ships come with a `fleetInfo`, which tells what they can do
    using Officers = std::vector<engine::Ref<OfficerInfo>>;

    static engine::Ref<playerFleetShowNode> create(const Fleets& fleets, const Officers& officers, engine::Size size)
    {
        return engine::createNode<playerFleetShowNode>(fleets, officers, size);
    }
    using Node::init;
    bool init(const Fleets& fleets, const Officers& officers, engine::Size size);
};
