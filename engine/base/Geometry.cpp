/*
 * Bounds a transformed rectangle and inverts a transform, as hit tests need.
 */
#include "engine/base/Geometry.h"

namespace engine {

Rect Transform::apply(const Rect& rect) const
{
    Point corners[] = { apply(rect.origin), apply(Point { rect.right(), rect.bottom() }), apply(Point { rect.left(), rect.top() }),
        apply(Point { rect.right(), rect.top() }) };
    // Starts from a real corner, since starting from zero would stretch the result to the origin.
    Point low = corners[0];
    Point high = corners[0];
    for (Point corner : corners) {
        low = { std::min(low.x, corner.x), std::min(low.y, corner.y) };
        high = { std::max(high.x, corner.x), std::max(high.y, corner.y) };
    }
    return { low, { high.x - low.x, high.y - low.y } };
}

Transform Transform::inverted() const
{
    float determinant = a * d - b * c;
    constexpr float far = 1e6f;
    if (determinant == 0)
        return { 0, 0, 0, 0, far, far };
    // Scale 2 with tx 10 gives scale 0.5 with tx -5: 3 maps to 16 and back to 3.
    return { d / determinant, -b / determinant, -c / determinant, a / determinant, (c * ty - d * tx) / determinant,
        (b * tx - a * ty) / determinant };
}

} // namespace engine
