#pragma once

#include "engine/scene/Node.h"
#include "ui/BuildScrollView.h"

// Where the player chooses how hard the great channel is to be for him, once in each period.
class GreatDegreesPage : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<GreatDegreesPage> create() { return engine::createNode<GreatDegreesPage>(); }
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* degree) override;
};
