#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// Who has sunk the most giant ships. Whenever it is turned to, it asks anew.
class The_ship_of_war_rank : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<The_ship_of_war_rank> create(engine::Size size) { return engine::createNode<The_ship_of_war_rank>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void setVisible(bool visible) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void createRankScrollView();
};
