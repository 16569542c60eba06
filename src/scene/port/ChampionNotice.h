#pragma once

#include "engine/draw/NineSlice.h"
#include "engine/scene/Node.h"

// The banner over the port with the name of the arena's first player.
class ChampionNotice : public engine::Node {
public:
    static engine::Ref<ChampionNotice> create() { return engine::createNode<ChampionNotice>(); }
    bool init() override;
    void flush();

private:
    engine::Ref<engine::Node> m_body;
    engine::Ref<engine::Node> m_fight; // an animation, shown while the arena is open
    float m_designedWidth = 0;
};
