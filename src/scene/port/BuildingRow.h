#pragma once

#include "engine/scene/Node.h"

// A row of the list of buildings: what the building is doing, or what its next level costs, with buttons. The row keeps
// itself up to date.
class BuildingRow {
public:
    static engine::Ref<engine::Node> create(int site);
};
