#pragma once

namespace engine {

// The fonts of most texts
inline constexpr const char* defaultFont = "Helvetica";
inline constexpr const char* defaultFontBold = "Helvetica-Bold";

} // namespace engine
