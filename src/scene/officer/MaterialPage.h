#pragma once

#include "engine/text/Label.h"
#include "ui/BuildScrollView.h"

// The page with the materials for super chips that the player has
class MaterialPage : public engine::Node, public ScrollViewContentProducer {
public:
    static engine::Ref<MaterialPage> create(engine::Size size) { return engine::createNode<MaterialPage>(size); }
    using Node::init;
    bool init(engine::Size size);
    void flush();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    engine::Ref<engine::Label> m_count;
};
