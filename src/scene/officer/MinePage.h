#pragma once

#include "sample/officer/OfficerMine.h"
#include "ui/BuildScrollView.h"

// The page with the mines, which give the materials for super chips. The player can dig in one mine at a time.
class MinePage : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<MinePage> create(engine::Size size) { return engine::createNode<MinePage>(size); }
    using Node::init;
    bool init(engine::Size size);
    void onEnter() override;
    void onExit() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
