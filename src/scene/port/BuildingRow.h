#pragma once

#include "engine/scene/Node.h"

// A building in the island's state: what it is doing or could do, with the buttons for that. It keeps itself up to date.
class BuildingRow {
public:
    static engine::Ref<engine::Node> create(int site);
};
