#pragma once

#include "engine/widget/MenuItem.h"
#include "sample/officer/OfficerInfo.h"
#include "ui/ScrollViewContentProducer.h"

// An officer in a list, or his letters of recommendation.
class OfficerRow {
public:
    // One that the list opens, with an arrow
    static engine::Ref<engine::Node> create(const OfficerInfo& officer, float width);
    // One that the player ticks
    static engine::Ref<engine::Node> createToChoose(const OfficerInfo& officer, float width, engine::MenuItem::Handler tapped);

    // In a list whose items are officers' ids, as Integer: for its producer's hasNode
    static int find(int id, const ScrollViewContentProducer::Cells& cells);
    static void fill(const OfficerInfo& officer, engine::Node& row);
    // Others are shaded while there is no room for them.
    static void tick(engine::Node& row, bool isChosen, bool hasRoom);
};
