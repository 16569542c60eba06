#pragma once

#include "engine/scene/Node.h"

#include <span>

// Something that moves in one place of a map, for ever
struct AnimatedSpot {
    const char* animation;
    engine::Point place;
};
void addAnimatedSpots(engine::Node& layer, std::span<const AnimatedSpot> spots);

// Clouds over a map, and birds that cross it: both views of the home have them.
class Sky {
public:
    enum Birds { FromTheRight, FromBothSides };

    void start(engine::Node& map, Birds birds);
    // The closer the player looks, the thinner the clouds.
    void zoom(float scale);

private:
    static void makeClouds(engine::Node& layer);
    static void makeBirds(engine::Node& layer, Birds birds);

    engine::Weak<engine::Node> m_clouds;
};

// What moves in the port: water along the quay, trucks on the roads, helicopters that land and leave.
class PortAmbience : public engine::Node {
public:
    static engine::Ref<PortAmbience> create(engine::Node& map) { return engine::createNode<PortAmbience>(&map); }
    using Node::init;
    bool init(engine::Node* map);
    void onEnter() override;
    void onExit() override;

private:
    void createLaager();
    void createHelicopters();
    void createVehicle(const char* kind, bool isReverse);
    void createHelicopter(bool isReverse, float wait);

    engine::Weak<engine::Node> m_map;
};
