#pragma once

#include "engine/scene/Node.h"

// The head of an officer whose chips can be won, with or without his name below. A tap tells more about him.
class OfficerHead {
public:
    // Returns null if the static data has no such chips.
    static engine::Ref<engine::Node> create(int chipSid, bool showName = true);
};
