#pragma once

#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"

// An arrow at the edge of the world map that points to the player's home and tells how far away it is.
class HomeArrow : public engine::Node {
public:
    static constexpr int tag = 123456789;

    static engine::Ref<HomeArrow> create(engine::MenuItem::Handler goHome) { return engine::createNode<HomeArrow>(std::move(goHome)); }
    using Node::init;
    bool init(engine::MenuItem::Handler goHome);

    // `way` leads from home to the middle of the view, in columns and rows. The arrow hides while home is in view.
    void point(engine::Point way, engine::Size view, bool mayShow);

private:
    engine::Ref<engine::Node> m_house;
    engine::Ref<engine::Label> m_distance;
};
