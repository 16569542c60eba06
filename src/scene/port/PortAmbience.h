#pragma once

#include "engine/scene/Node.h"

#include <span>

// An animation that repeats for ever at one place of a map.
struct AnimatedSpot {
    const char* animation;
    engine::Point place;
};
void addAnimatedSpots(engine::Node& layer, std::span<const AnimatedSpot> spots);

// Clouds over a map, and birds that cross it.
class Sky {
public:
    enum Birds { FromTheRight, FromBothSides };

    void start(engine::Node& map, Birds birds);
    // Makes the clouds thinner the closer the player looks.
    void zoom(float scale);

private:
    static void makeClouds(engine::Node& layer);
    static void makeBirds(engine::Node& layer, Birds birds);

    engine::Weak<engine::Node> m_clouds;
};

// What moves in the port: waves along the quay, trucks on the roads, helicopters that land and leave.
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
