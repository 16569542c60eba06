#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The page on which the player raises the four attributes of his taps with the giant ship's gold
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

    engine::Ref<engine::Node> m_head; // the time that is left, and the giant ship's gold
    engine::Ref<BuildScrollView> m_list;
    ListItems m_attributes;
};
