#pragma once

#include "engine/scene/Node.h"

// A row with a prop that the player can buy and use at once, or use if he owns one. The row keeps itself up to date.
class PropOffer {
public:
    static engine::Ref<engine::Node> create(int propSid);
    // A row for the prop that starts this service. The row tells what the service does, and how long it still runs.
    static engine::Ref<engine::Node> createForService(int serviceSid);
};
