#pragma once

#include "engine/scene/Node.h"

// The archivist. From time to time he says something: how his archive works, or whatever he thinks of.
class SpyRobot : public engine::Node {
public:
    static engine::Ref<SpyRobot> create() { return engine::createNode<SpyRobot>(); }
    bool init() override;

private:
    void speak();
    std::string nextHint();

    engine::Ref<engine::Node> m_bubble;
    int m_lesson = 0; // the next one of those that belong together; 0 between them
};
