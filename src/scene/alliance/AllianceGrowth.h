#pragma once

#include "ui/BuildScrollView.h"

// Lists how far the player's alliance and its skills are, and what he has donated today.
class AllianceGrowth : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceGrowth> create(engine::Size size) { return engine::createNode<AllianceGrowth>(size); }
    using Node::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

    // Shows how many points the player has got for donations today, and how many he can get.
    static void flushDailyDonate(engine::Node& label);
};
