#pragma once

#include "decor/ScrollView.h"

// Sends one small plane after the other over the port, as long as the player can still catch some.
class AirEgg : public engine::Node {
public:
    // The planes fly over the map that `view` scrolls.
    static engine::Ref<AirEgg> create(ScrollView* view) { return engine::createNode<AirEgg>(view); }
    using Node::init;
    bool init(ScrollView* view);

private:
    static constexpr int pause = 10; // seconds from the end of one plane's flight to the next plane

    void tick();
    void sureFly();

    engine::Weak<ScrollView> m_view;
    engine::Weak<engine::Node> m_plane;
    int m_secondsLeft = pause;
};
