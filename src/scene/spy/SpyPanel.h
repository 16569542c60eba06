#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// What opens below a spy's card: his values, his equipment, and a row for each thing that he can do.
class SpyPanel {
public:
    // Questions are asked for that screen.
    static engine::Ref<engine::Node> create(const spyInfo& spy, engine::Node& screen);
    // Fills one anew that is open.
    static void flush(engine::Node& panel, const spyInfo& spy, engine::Node& screen);
};
