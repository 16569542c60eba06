#pragma once

namespace practice {

// The names that the static data has for the resources, in the order of their kinds
inline constexpr const char* resourceNames[] { "metal", "oil", "silicon", "uranium", "money" };

} // namespace practice
