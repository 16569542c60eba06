#pragma once

#include "engine/draw/Sprite.h"

#include <vector>

// Rays of light that rise from the node's place and sweep from left to right, one after the other, without end.
class LightRays : public engine::Node {
public:
    static engine::Ref<LightRays> create() { return engine::createNode<LightRays>(); }
    bool init() override;
    void onEnter() override;
    void update(float seconds) override;

private:
    std::vector<engine::Ref<engine::Sprite>> m_rays;
    float m_time = 0;
};
