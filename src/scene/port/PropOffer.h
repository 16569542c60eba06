#pragma once

#include "engine/scene/Node.h"

// A row of the island's state: a prop that can be bought and used at once, or used where the player has some. It keeps
// itself up to date.
class PropOffer {
public:
    static engine::Ref<engine::Node> create(int propSid);
    // Says what the service does that the prop grants, and how long it still runs.
    static engine::Ref<engine::Node> createForService(int serviceSid);
};
