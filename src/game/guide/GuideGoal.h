#pragma once

#include <map>
#include <string>

// What a player may have reached before a tutorial asks for it.
struct GuideGoal {
    // By their kind
    using Conditions = std::map<int, bool (*)(int, int)>;
    static const Conditions usual;

    // The goal is a list of conditions, "kind,value,value:kind,value", which must all hold. An empty one is never reached.
    // A step can depend on the one before it being passed over.
    static bool isReached(const std::string& goal, bool isPassingOver, const Conditions& conditions = usual);
};
