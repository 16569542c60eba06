#pragma once

#include "engine/scene/Node.h"

class spyInfo;

// The panel that opens below a spy's card, with his values, his equipment, and a row for each skill.
class SpyPanel {
public:
    // `screen` is the asker of the panel's questions, so their answers count only while it is open.
    static engine::Ref<engine::Node> create(const spyInfo& spy, engine::Node& screen);
    static void flush(engine::Node& panel, const spyInfo& spy, engine::Node& screen);
};
