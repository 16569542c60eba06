#pragma once

#include "engine/scene/Layer.h"

// The curtain before and after a battle: two steel plates close over the screen and open again. Meanwhile the layer takes
// all touches.
class TransCloudLayer : public engine::Layer {
public:
    static engine::Ref<TransCloudLayer> create() { return engine::createNode<TransCloudLayer>(); }
    bool init() override;

    void showTheCloud();
    void sweepTheCloud();
    void sweepTheCloudAndRemoveFromParent();
    void resetAndAddInitClouds();
    void removeSelf(float = 0);
    bool ccTouchBegan(engine::Touch&) override { return true; }

    float moveDuration = 2; // in seconds

private:
    struct Plate {
        engine::Ref<engine::Node> sprite;
        engine::Point open;
        engine::Point closed;
    };
    Plate m_plates[2]; // the lower plate comes first
};
