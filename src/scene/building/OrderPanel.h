#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// What opens under a thing that can be made: what it is, what it costs, how many of it, and the button that orders them.
struct OrderPanel {
    engine::Ref<engine::Object> product; // with its costs
    const char* action; // on the button, by key
    std::function<void(int count)> order;
    int most = 1; // at once; there is no slider where it is 1
    int chosen = 1; // to begin with
    std::function<std::string(int count)> time {}; // that so many take
    engine::Ref<engine::Node> description {}; // above the costs; null for nothing

    engine::Ref<engine::Node> make() const;
};
