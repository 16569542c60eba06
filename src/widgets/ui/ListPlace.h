#pragma once

// Measures that most screens share, in points
inline constexpr float screenTitleHeight = 66;
inline constexpr float listWidth = 606;
inline constexpr float listLeft = 17; // where a list in the middle of a screen begins
