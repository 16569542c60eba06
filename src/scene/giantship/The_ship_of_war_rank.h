#pragma once

#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"

// The ranking of the players who have sunk the most giant ships
class The_ship_of_war_rank : public ReturningPage, public ScrollViewContentProducer {
public:
    static engine::Ref<The_ship_of_war_rank> create(engine::Size size) { return engine::createNode<The_ship_of_war_rank>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void askAnew() override;
    void createRankScrollView();
};
