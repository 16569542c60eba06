#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

// The panel under a product's row: description, costs, a slider for the number of pieces, and the button that orders
// them.
struct OrderPanel {
    engine::Ref<engine::Object> product; // the product as a Consumer, which knows its costs
    const char* action; // key of the button's caption
    std::function<void(int count)> order;
    int most = 1; // the most pieces of one order; if 1, there is no slider
    int chosen = 1; // the number of pieces at which the slider begins
    std::function<std::string(int count)> time {}; // tells how long so many pieces take
    engine::Ref<engine::Node> description {}; // shown above the costs, if not null

    engine::Ref<engine::Node> make() const;
};
