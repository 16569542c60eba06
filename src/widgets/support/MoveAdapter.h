#pragma once

#include "engine/scene/Node.h"

// Makes a node drift slowly around its first position. The owner calls flushLocation2 in each frame.
class MoveAdapter {
public:
    explicit MoveAdapter(engine::Node& node);
    void flushLocation2(float seconds);

private:
    void choose();
    engine::Point myGetOneNewDesPos() const;

    engine::Node& m_node;
    engine::Point m_origin;
    engine::Point m_destination;
    float m_legLength = 0;
};
