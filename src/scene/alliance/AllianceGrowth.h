#pragma once

#include "ui/BuildScrollView.h"

// How far the player's alliance and its skills are, and what he has donated today.
class AllianceGrowth : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceGrowth> create(engine::Size size) { return engine::createNode<AllianceGrowth>(size); }
    using Node::init;
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

    // The day's points, of as many as there can be
    static void flushDailyDonate(engine::Node& label);
};
