#pragma once

#include <cmath>
#include <cstdint>
#include <numbers>

namespace engine {

struct Point {
    float x = 0;
    float y = 0;

    friend Point operator+(Point a, Point b) { return { a.x + b.x, a.y + b.y }; }
    friend Point operator-(Point a, Point b) { return { a.x - b.x, a.y - b.y }; }
    friend Point operator*(Point a, float factor) { return { a.x * factor, a.y * factor }; }
    friend bool operator==(Point, Point) = default;
    float length() const { return std::hypot(x, y); }
};

struct Size {
    float width = 0;
    float height = 0;

    friend bool operator==(Size, Size) = default;
};

struct Rect {
    Point origin;
    Size size;

    float left() const { return origin.x; }
    float bottom() const { return origin.y; }
    float right() const { return origin.x + size.width; }
    float top() const { return origin.y + size.height; }
    Point centre() const { return { origin.x + size.width / 2, origin.y + size.height / 2 }; }
    bool contains(Point p) const { return p.x >= left() && p.x <= right() && p.y >= bottom() && p.y <= top(); }
    bool intersects(const Rect& other) const
    {
        return left() <= other.right() && other.left() <= right() && bottom() <= other.top() && other.bottom() <= top();
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Color3 {
    std::uint8_t red = 255;
    std::uint8_t green = 255;
    std::uint8_t blue = 255;

    friend bool operator==(Color3, Color3) = default;
};

struct Color4 {
    std::uint8_t red = 255;
    std::uint8_t green = 255;
    std::uint8_t blue = 255;
    std::uint8_t alpha = 255;

    friend bool operator==(Color4, Color4) = default;
};

// Maps a point (x, y) to (a x + c y + tx, b x + d y + ty).
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point apply(Point p) const { return { a * p.x + c * p.y + tx, b * p.x + d * p.y + ty }; }
    Rect apply(const Rect& rect) const; // the smallest upright rectangle around the transformed rectangle
    // A transform that scales to nothing has no inverse. Then the result moves every point far away, so that no touch
    // hits the node.
    Transform inverted() const;
    // Returns the transform that applies this one first and then the outer one.
    Transform then(const Transform& outer) const
    {
        return { outer.a * a + outer.c * b, outer.b * a + outer.d * b, outer.a * c + outer.c * d, outer.b * c + outer.d * d,
            outer.a * tx + outer.c * ty + outer.tx, outer.b * tx + outer.d * ty + outer.ty };
    }
    friend bool operator==(const Transform&, const Transform&) = default;
};

inline float toRadians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }
inline float toDegrees(float radians) { return radians * 180 / std::numbers::pi_v<float>; }

} // namespace engine
