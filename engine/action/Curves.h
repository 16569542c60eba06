#pragma once

#include <cmath>
#include <numbers>

// Curves of time: each takes the share of the time that has passed, and gives the share of the way.
namespace engine::curves {

using Curve = float (*)(float t);

constexpr float quarter = std::numbers::pi_v<float> / 2;
constexpr float overshoot = 1.70158f; // makes backIn and backOut swing a tenth of the way too far

inline float linear(float t) { return t; }
inline float sineIn(float t) { return t >= 1 ? 1 : 1 - std::cos(t * quarter); }
inline float sineOut(float t) { return std::sin(t * quarter); }
inline float sineInOut(float t) { return (1 - std::cos(t * 2 * quarter)) / 2; }
inline float backIn(float t) { return t * t * ((overshoot + 1) * t - overshoot); }
inline float backOut(float t) { return 1 - backIn(1 - t); }

} // namespace engine::curves
