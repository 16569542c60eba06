/*
 * Draws a filled polygon as triangles in a single colour. The corners stay in the node's space and
 * are transformed anew at each drawing, while colour and opacity are the node's own.
 */
#include "engine/draw/PolygonNode.h"

#include "engine/draw/Paint.h"

#include <algorithm>

namespace engine {

Ref<PolygonNode> PolygonNode::create(std::vector<Point> corners, Color4 color)
{
    auto polygon = createNode<PolygonNode>();
    polygon->m_corners = std::move(corners);
    polygon->setColor({ color.red, color.green, color.blue });
    polygon->setOpacity(color.alpha);
    return polygon;
}

Rect PolygonNode::ownDrawnBounds() const
{
    // For an empty list minmax_element returns the end, which must not be dereferenced below.
    if (m_corners.empty())
        return {};
    auto [left, right] = std::minmax_element(m_corners.begin(), m_corners.end(), [](Point a, Point b) { return a.x < b.x; });
    auto [bottom, top] = std::minmax_element(m_corners.begin(), m_corners.end(), [](Point a, Point b) { return a.y < b.y; });
    return { { left->x, bottom->y }, { right->x - left->x, top->y - bottom->y } };
}

void PolygonNode::draw(Renderer& renderer, const Transform& toWorld)
{
    Color4 color = paintOf(*this, {});
    std::vector<Vertex> triangles;
    // All triangles share corner 0: five corners give 0 1 2, 0 2 3 and 0 3 4. This fills the shape
    // properly only if it is convex; fewer than three corners give nothing.
    for (std::size_t i = 2; i < m_corners.size(); ++i)
        for (Point corner : { m_corners[0], m_corners[i - 1], m_corners[i] }) {
            Point world = toWorld.apply(corner);
            triangles.push_back({ world.x, world.y, 0, color, 0, 0 });
        }
    if (!triangles.empty())
        renderer.drawTriangles(triangles, *Texture::white(), {}, *ShaderProgram::plain());
}

} // namespace engine
