#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The four things about a tap that the giant ship's gold makes better.
class upAttributlNode : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<upAttributlNode> create(engine::Size size) { return engine::createNode<upAttributlNode>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

private:
    void flush();
    void tick();

    engine::Ref<engine::Node> m_head; // time and gold
    engine::Ref<BuildScrollView> m_list;
    ListItems m_attributes;
};
