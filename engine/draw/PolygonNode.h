/*
 * Declares a node that takes its corners once, at creation, and uses them both to draw itself and
 * to tell its bounds.
 */
#pragma once

#include "engine/scene/Node.h"

#include <vector>

namespace engine {

// A filled convex polygon.
class PolygonNode : public Node {
public:
    static Ref<PolygonNode> create(std::vector<Point> corners, Color4 color = {});

    bool hasColor() const override { return true; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

protected:
    Rect ownDrawnBounds() const override;

private:
    std::vector<Point> m_corners;
};

} // namespace engine
