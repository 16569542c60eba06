#pragma once

#include "engine/scene/Layer.h"

#include <vector>

// Sun rays in the upper right corner of the port. When the player scrolls the port sideways, they turn and fade.
class SunshineLayer : public engine::Layer {
public:
    static engine::Ref<SunshineLayer> create() { return engine::createNode<SunshineLayer>(); }
    bool init() override;

    // Makes the rays; the name is the same as in CloudLayer.
    void resetAndAddInitClouds();
    void moveTheLayerWithDeltaPos(engine::Point step);
    void updateTheSunLights();
    engine::Point getThePosOfSunLightsWithIndex_CurAngle(int index, float angle) const;

private:
    engine::Ref<engine::Node> m_holder;
    std::vector<engine::Ref<engine::Node>> m_rays;
    float m_angle = 0;
};
