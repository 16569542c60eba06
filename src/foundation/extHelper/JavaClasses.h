#pragma once

// Names of the Java classes whose methods the game calls.
namespace javaClass {

inline constexpr const char* activity = "com/dravonix/marivo/PayActivity";
inline constexpr const char* device = "com/dravonix/marivo/extHelper";
inline constexpr const char* recorder = "com/dravonix/marivo/KamcordTools";

} // namespace javaClass
