#pragma once

#include "engine/scene/Layer.h"

// The curtain of a scene change: two steel plates close over the screen and slide apart again. It takes
// every touch while it is there.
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

    float moveDuration = 2; // seconds; set before the first move

private:
    struct Plate {
        engine::Ref<engine::Node> sprite;
        engine::Point open;
        engine::Point closed;
    };
    Plate m_plates[2]; // lower, upper
};
