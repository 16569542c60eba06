#pragma once

#include "engine/scene/Node.h"

// Lets a node drift slowly around the place where it lies. Whoever has one steps it with the frames.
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
