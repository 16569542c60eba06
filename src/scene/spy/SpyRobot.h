#pragma once

#include "engine/scene/Node.h"

// The archivist. From time to time he explains how his archive works, or says something else.
class SpyRobot : public engine::Node {
public:
    static engine::Ref<SpyRobot> create() { return engine::createNode<SpyRobot>(); }
    bool init() override;

private:
    void speak();
    std::string nextHint();

    engine::Ref<engine::Node> m_bubble;
    int m_lesson = 0; // index of the next one of three hints that follow each other
};
