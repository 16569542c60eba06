#pragma once

#include "engine/scene/Layer.h"

#include <vector>

// A fan of sun rays in the upper right corner, which swings and fades as the port is scrolled sideways.
class SunshineLayer : public engine::Layer {
public:
    static engine::Ref<SunshineLayer> create() { return engine::createNode<SunshineLayer>(); }
    bool init() override;

    // Builds the rays.
    void resetAndAddInitClouds();
    void moveTheLayerWithDeltaPos(engine::Point step);
    void updateTheSunLights();
    engine::Point getThePosOfSunLightsWithIndex_CurAngle(int index, float angle) const;

private:
    engine::Ref<engine::Node> m_holder;
    std::vector<engine::Ref<engine::Node>> m_rays;
    float m_angle = 0;
};
