#pragma once

#include "engine/scene/Layer.h"
#include "support/CloudNode.h"

#include <vector>

// A sky with drifting clouds, in an area wider than the screen. When the player drags the map, the clouds move faster
// than the map, and go on moving for a while after the finger is lifted.
class CloudLayer : public engine::Layer {
public:
    enum Direction { None = -1, Horizontal = 0, Vertical = 1, Both = 2 };

    static engine::Ref<CloudLayer> create() { return engine::createNode<CloudLayer>(); }
    bool init() override;

    // Replaces all clouds by new ones in random places.
    void resetAndAddInitClouds();
    void moveTheLayerWithDeltaPos(engine::Point step);
    void setDirectionType(int direction) { m_direction = direction; }
    void stopCoasting() { m_drag.coasts = false; }
    const std::vector<engine::Ref<CloudNode>>& getClouds() const { return m_clouds; }
    engine::Node* getField() const { return m_field.get(); }

    engine::Rect touchRect; // only touches inside this area move the clouds
    // This and the next three values affect only clouds that are made afterwards.
    int bigCloudPercentage = 30;
    bool withShadows = false;
    engine::Point windVelocity; // in points per second
    bool skyLimited = false; // with "true", clouds stay in the lower nine tenths of the screen
    int cloudCount = 15;
    bool alwaysDrag = false;

    void onExit() override;
    void update(float seconds) override;
    bool ccTouchBegan(engine::Touch& touch) override;
    void ccTouchMoved(engine::Touch& touch) override;
    void ccTouchEnded(engine::Touch& touch) override;
    void ccTouchCancelled(engine::Touch& touch) override;

private:
    void removeCloudsTooFarAwayFromScreenCenter();
    void addOneCloudAtRandom(bool entering);
    engine::Point myGetOneCloudRandomPosition(engine::Size size, bool entering);
    engine::Point enteringPlace(engine::Size size) const;
    bool staysBelowSkyLine(engine::Point place) const;
    void release(const engine::Touch& touch, bool coasts);

    engine::Ref<engine::Node> m_field;
    std::vector<engine::Ref<CloudNode>> m_clouds;
    engine::Size m_visible;
    engine::Point m_centre;
    int m_rangeX = 0;
    int m_rangeY = 0;
    int m_direction = Both;

    struct Drag {
        int touch = -1; // id of the touch that drags the clouds; -1 if there is none
        int touchCount = 0;
        bool hasSeveralFingers = false;
        bool hasBegun = false;
        bool coasts = false;
        engine::Point lastPoint;
        engine::Point lastStep;
    };
    Drag m_drag;
};
