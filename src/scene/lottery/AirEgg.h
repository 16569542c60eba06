#pragma once

#include "decor/ScrollView.h"

// Sends a small plane over the port now and then, as long as the player has some left to catch.
class AirEgg : public engine::Node {
public:
    // On the map that the view scrolls
    static engine::Ref<AirEgg> create(ScrollView* view) { return engine::createNode<AirEgg>(view); }
    using Node::init;
    bool init(ScrollView* view);

private:
    static constexpr int pause = 10; // seconds

    void tick();
    void sureFly();

    engine::Weak<ScrollView> m_view;
    engine::Weak<engine::Node> m_plane;
    int m_secondsLeft = pause;
};
