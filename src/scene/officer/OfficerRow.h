#pragma once

#include "engine/widget/MenuItem.h"
#include "sample/officer/OfficerInfo.h"
#include "ui/ScrollViewContentProducer.h"

// The row of an officer, or of his chips, in a list
class OfficerRow {
public:
    // Makes a row with an arrow, for a list that opens details below the row.
    static engine::Ref<engine::Node> create(const OfficerInfo& officer, float width);
    static engine::Ref<engine::Node> createToChoose(const OfficerInfo& officer, float width, engine::MenuItem::Handler tapped);

    // Finds the cell of an officer in a list whose items are ids, as Integer. A producer calls it in hasNode().
    static int find(int id, const ScrollViewContentProducer::Cells& cells);
    static void fill(const OfficerInfo& officer, engine::Node& row);
    // Sets the tick of a row. While the player can't tick any more officers, the rows without a tick are shaded.
    static void tick(engine::Node& row, bool isChosen, bool hasRoom);
};
