#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// The panel that opens below a spy's card, with his values, his equipment, and a row for each skill.
class SpyPanel {
public:
    static engine::Ref<engine::Node> create(const spyInfo& spy);
    static void flush(engine::Node& panel, const spyInfo& spy);
};
