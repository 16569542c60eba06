#pragma once

#include <string>

// What a player may have reached before the tutorial asks for it.
struct GuideGoal {
    // The goal is a list of conditions, "kind,value,value:kind,value", which must all hold. An empty one is never reached.
    // A step can depend on the one before it being passed over.
    static bool isReached(const std::string& goal, bool isPassingOver);
};
