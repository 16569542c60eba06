#pragma once

#include "engine/scene/Node.h"
#include "ui/BuildScrollView.h"

// The page on which the player chooses the degree of difficulty of the great channel, once in each period
class GreatDegreesPage : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<GreatDegreesPage> create() { return engine::createNode<GreatDegreesPage>(); }
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* degree) override;
};
