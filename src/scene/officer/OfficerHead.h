#pragma once

#include "engine/scene/Node.h"

// The head of someone whose chips can be won, as a rule with his name below. A tap tells more about him.
class OfficerHead {
public:
    // Null for chips that nobody knows
    static engine::Ref<engine::Node> create(int chipSid, bool showName = true);
};
