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
    // The curtain has closed by itself, so the player may go on tapping on a button that is gone. Such taps are kept from what now
    // lies there: the curtain, though open, stays until he pauses.
    void outlastTaps() { m_outlastsTaps = true; }
    bool ccTouchBegan(engine::Touch& touch) override;

    float moveDuration = 2; // in seconds

private:
    struct Plate {
        engine::Ref<engine::Node> sprite;
        engine::Point open;
        engine::Point closed;
    };
    bool isTappedOn() const;

    Plate m_plates[2]; // the lower plate comes first
    bool m_outlastsTaps = false;
    bool m_isOpen = false;
    engine::Point m_tapped;
    double m_tappedAt = 0;
};
