#pragma once

#include <map>
#include <string>

// Tells whether the player has already reached what a step of a tutorial asks for.
struct GuideGoal {
    // Tests by the kind of condition. Each test gets the condition's two values.
    using Conditions = std::map<int, bool (*)(int, int)>;
    static const Conditions usual;

    // `goal` is a list of conditions, "kind,value,value:kind,value", which must all hold. An empty goal is never reached. The
    // last condition can ask that the step before was passed over: `isPassingOver`.
    static bool isReached(const std::string& goal, bool isPassingOver, const Conditions& conditions = usual);
};
