#pragma once

#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"

// Stands at the edge of the world map on the side of the player's home, and says how far away that is.
class HomeArrow : public engine::Node {
public:
    static constexpr int tag = 123456789;

    static engine::Ref<HomeArrow> create(engine::MenuItem::Handler goHome) { return engine::createNode<HomeArrow>(std::move(goHome)); }
    using Node::init;
    bool init(engine::MenuItem::Handler goHome);

    // The way leads from home to the middle of the view, in columns and rows. Where home can be seen the arrow hides.
    void point(engine::Point way, engine::Size view, bool mayShow);

private:
    engine::Ref<engine::Node> m_house;
    engine::Ref<engine::Label> m_distance;
};
